// What every chip reader offers to a screen, and what a screen may give it.
import type { BluetoothFault } from '#host'
import type { SledsFetched } from './sledMemory'

/** The ids of the screen's elements that the reader fills and binds, and what it calls. All may be left out. */
export interface ChipDeviceOptions {
  /** The field that takes the codes, joined by commas, when a reading ends. */
  tagId?: string
  /** Shows how many codes are read. */
  countTagId?: string
  /** The choice of devices. */
  deviceBoxId?: string
  /** Parts of device names, joined by commas: only devices whose name holds one are offered. */
  deviceNames?: string
  /** Starts a reading, and stops it while it runs. */
  btnRead?: string
  btnStop?: string
  btnClear?: string
  btnSearchDevice?: string
  /** A fixed device, for a screen that offers no choice. */
  deviceId?: string
  serviceId?: string
  /** Seconds without a new tag after which a reading stops by itself. */
  readTimeout?: number

  /** Asked when a reading is about to start; false keeps it from starting. */
  onBeforeRead?(): boolean
  /** Asked when the clear button was tapped; false keeps the codes. */
  onBeforeClear?(): Promise<boolean>
  /**
   * The codes so far, each time that they become more, and how many the reader holds, where it tells. It has `leftOut`
   * others, because they are done with.
   */
  onCount?(codes: string[], total?: number, leftOut?: number): void
  /**
   * The codes of a reading that broke off; or none, when the reader was cleared or has begun another list. A reading under
   * way goes on once the screen has dealt with that.
   */
  onReceiveTag?(list: string[]): unknown
  onReceiveComplete?(list: string[]): void
  afterClear?(): void
  onError?(fault: BluetoothFault): void
  onConnected?(): void
  onStateChange?(state: ReaderState): void
}

export type ReaderState =
  | 'starting'
  | 'idle'
  | 'connecting'
  /** It reads all the time, and nothing lies on it. */
  | 'waiting'
  | 'reading'
  /** The reader was told to stop, and hasn't confirmed it yet. */
  | 'stopping'
  /** Stopped or broken off: the reader has told of codes that the screen doesn't have. The next reading goes on. */
  | 'unfinished'
  /** The same, since the reader doesn't answer any more. */
  | 'cutOff'
  /** The screen has all codes that the reader has told of. */
  | 'complete'
  /** Nothing could be read, and no code is missing for it. */
  | 'failed'

/** Nothing that fails is thrown or rejected: it is shown, or handed to `onError`. */
export interface ChipDevice {
  /** A reading goes on while linen lies there: only who stops it comes to what was read. */
  readonly readsOn?: boolean
  getTagCount(): Promise<void>
  stopRead(): Promise<void>
  /** The user wants all to be forgotten, also what isn't here yet. */
  clearTags(): Promise<void>
  /**
   * These codes are saved, or given up: they must not come back in the next reading. What the reader has read since is
   * another save's, and stays. A sled can't pick codes out of its list, and goes by how far the screen has it.
   */
  doneWith(codes: string[]): Promise<void>
  /**
   * For readers that keep what they have read: how far the screen has their lists. It is kept with the draft of the
   * screen's reading.
   */
  readonly fetched?: SledsFetched
  /** The page was loaded again, and its reading with it. */
  restore?(fetched: SledsFetched): void
  /** How many pieces such a reader has told of that the screen doesn't have. */
  readonly missing?: number
  /**
   * Has it tell of those that were scanned while nothing was linked to it, if that may be. One that is off or away says
   * nothing.
   */
  lookForMore?(): Promise<void> | undefined
  /** The screen gives its reading back: the next one brings it again. */
  takeBack?(): void
  /** With a true argument a reading starts once the device is connected. */
  createConnection(thenRead?: unknown): Promise<void>
  closeConnection(deviceId?: string): Promise<void>
  setDeviceId(deviceId: string): void
  getConnectState(): boolean
}
