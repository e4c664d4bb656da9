// What every chip reader offers to a screen, and what a screen may give it.
import type { BluetoothFault } from '#host'
import type { CodeList } from './codeList'
import type { SledPlaces } from './sledMemory'

/** The ids of the screen's elements that the reader fills and binds, and what it calls. All may be left out. */
export interface ChipDeviceOptions extends UnusedOptions {
  /** The choice of devices. */
  deviceBoxId?: string
  /** Parts of device names, joined by commas: only devices whose name holds one are offered. */
  deviceNames?: string
  /** Starts a reading, and stops it while it runs. */
  btnRead?: string
  btnClear?: string
  btnSearchDevice?: string
  /** Codes for which it answers false can't be linen's, and stay off the list. All are taken unless told otherwise. */
  accepts?(code: string): boolean

  /** Asked when a reading is about to start; false keeps it from starting. */
  onBeforeRead?(): boolean
  /** More or fewer codes are here, or told of. */
  onCount?(): void
  /** The user has cleared the codes. */
  afterClear?(): void
  onError?(fault: BluetoothFault): void
  onStateChange?(state: ReaderState): void
}

/** What readers offer as well, and no screen passes today. */
interface UnusedOptions {
  /** The field that takes the codes, joined by commas, when a reading ends. */
  tagId?: string
  /** Shows how many codes are read. */
  countTagId?: string
  btnStop?: string
  /** A fixed device, for a screen that offers no choice. */
  deviceId?: string
  serviceId?: string
  /** Seconds without a new tag after which a reading stops by itself. */
  readTimeout?: number
  /** The codes as they come; none once the reader has confirmed that it is cleared. */
  onReceiveTag?(list: string[]): unknown
  onReceiveComplete?(list: string[]): void
  onConnected?(): void
}

/** What a reader is doing. Whether all is here that lies there, its `list` and `more` tell. */
export type ReaderState =
  | 'starting'
  | 'idle'
  | 'connecting'
  /** It reads all the time, and nothing lies on it. */
  | 'waiting'
  | 'reading'
  /** The reader was told to stop, and hasn't confirmed it yet. */
  | 'stopping'
  /** A reading has come to its end. */
  | 'complete'
  | 'failed'
  /** It can't be reached, since the phone's Bluetooth is switched off, or since none is chosen. */
  | 'switchedOff'
  | 'notChosen'

/** Nothing that fails is thrown or rejected: it is shown, or handed to `onError`. */
export interface ChipDevice {
  readonly list: CodeList
  /** How many more pieces it has told of; nothing where a reader never tells. */
  readonly more?: number
  /** How many pieces were scanned and never came, since it lost its list or another one took its place. */
  readonly missed?: number
  /** How many on the list it no longer holds: whoever has cleared it by its own key may have meant those as well, or not. */
  readonly onlyHere?: number
  /** How many on the list another screen had read before, without saving them. */
  readonly readBefore?: number
  /** How many pieces it still holds that were saved or cleared: it doesn't tell that they lie there again. */
  readonly leftOut?: number
  /** Its link broke after the last reading: nobody has heard of what was scanned since. */
  readonly isUnheard?: boolean
  /** A reading goes on while linen lies there: only who stops it comes to what was read. */
  readonly readsOn?: boolean
  getTagCount(): Promise<void>
  stopRead(): Promise<void>
  /** The user wants all to be forgotten, also what isn't here yet. */
  clearTags(): Promise<void>
  /** These codes are saved: they leave the list, and must not come back in the next reading. */
  saved(codes: string[]): Promise<void>
  /** How far the lists of sleds are here. It is kept with the draft of the screen's reading. */
  places?: SledPlaces
  /** With a true argument a reading starts once the device is connected. */
  createConnection(thenRead?: unknown): Promise<void>
  closeConnection(deviceId?: string): Promise<void>
  setDeviceId(deviceId: string): void
  getConnectState(): boolean
}
