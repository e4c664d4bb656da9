// Bluetooth LE through the installed app. What fails rejects with the app's `code` and `message`.

export interface BluetoothFault {
  code: number
  message: string
}

/** Failures that callers answer in a way of their own. */
export const BluetoothFaultCode = {
  /** `connect`: a half-made link is in the way and has to be closed first. */
  halfOpen: -1,
  /** `notify`: the link has lost its characteristics and has to be made anew. */
  staleLink: 10004,
} as const

export interface LeDevice {
  deviceId: string
  name?: string
  /** UUIDs of the services that the device advertises. */
  services: string[]
}

export interface LeCharacteristic {
  uuid: string
  notify: boolean
  indicate: boolean
}

export interface AppBluetoothLe {
  openAdapter(): Promise<void>
  closeAdapter(): Promise<void>
  onAdapterChange(handler: (available: boolean) => void): void

  /** Reports one or more devices at a time, also repeatedly, until `stopDiscovery`. */
  startDiscovery(found: (devices: LeDevice[]) => void): Promise<void>
  stopDiscovery(): Promise<void>
  /** All devices found since the adapter was opened. */
  foundDevices(): Promise<LeDevice[]>

  /** The devices that this phone is linked to and that offer a service. */
  connectedDevices(serviceId: string): Promise<LeDevice[]>
  /** Rejects when no link comes about within some seconds. */
  connect(deviceId: string): Promise<void>
  disconnect(deviceId: string): Promise<void>
  onConnectionChange(handler: (deviceId: string, connected: boolean) => void): void

  services(deviceId: string): Promise<string[]>
  characteristics(deviceId: string, serviceId: string): Promise<LeCharacteristic[]>
  /** Switches the notifications of a characteristic on. */
  notify(deviceId: string, serviceId: string, characteristicId: string): Promise<void>
  /** Every notification, in the order in which they came. */
  onValue(handler: (value: Uint8Array) => void): void
  write(
    deviceId: string,
    serviceId: string,
    characteristicId: string,
    value: Uint8Array,
  ): Promise<void>
}
