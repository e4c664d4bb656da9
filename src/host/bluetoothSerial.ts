// Classic Bluetooth through the installed app: devices that are reached like a serial cable.

/** The serial port profile, which such readers and printers offer. */
export const SERIAL_PORT = '00001101-0000-1000-8000-00805F9B34FB'

export interface SerialDevice {
  /** Empty when the device doesn't tell it. */
  name: string
  address: string
  paired: boolean
}

/** Empty for a state that the app doesn't know. */
export type AdapterState = 'STATE_TURNING_ON' | 'STATE_ON' | 'STATE_TURNING_OFF' | 'STATE_OFF' | ''

/** How far a failed connection came: no socket for the address, no answer, or no streams on the link. */
export interface SerialFault {
  step: 'socket' | 'connect' | 'streams'
  message: string
}

export interface SerialLink {
  readonly connected: boolean
  /** The bytes that came since the last call; throws when the link is lost. */
  read(): Uint8Array
  /** Resolves when all bytes have left. */
  write(bytes: Uint8Array): Promise<void>
  close(): void
}

export interface AppBluetoothSerial {
  /** Whether the device has a Bluetooth adapter at all. */
  readonly supported: boolean
  readonly enabled: boolean
  /** Switches Bluetooth on without a question; it takes a moment. */
  enable(): void
  /** Has the system ask the user to switch Bluetooth on; false when there is no app window to ask from. */
  askToEnable(): boolean
  disable(): void
  /** Answers how to stop listening. */
  onStateChange(handler: (state: AdapterState) => void): () => void

  pairedDevices(): SerialDevice[]
  /** Asks a device to pair; false when the request isn't even taken. */
  pair(address: string): Promise<boolean>
  /** Reports devices, also repeatedly, and ends by itself after some seconds. Answers how to end it early. */
  discover(found: (device: SerialDevice) => void, finished: () => void): () => void

  /** Rejects with a `SerialFault`. */
  connect(address: string, options: { service: string; secure: boolean }): Promise<SerialLink>
}
