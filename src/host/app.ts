// The installed app's native services. The app hands them to each page as `appRuntime` before its scripts run;
// in a browser there are none, and every caller asks first.
import type { AppBarcodes } from './barcodes/barcode'
import type { AppBluetoothLe } from './bluetoothLe'
import type { AppBluetoothSerial } from './bluetoothSerial'
import type { AppDownloads, AppFiles, AppPackages } from './downloads'
import type { AppMaps } from './maps/map'
import type { AppPayment } from './payment'
import type { AppPictures } from './pictures'
import type { AppPosition } from './position'
import type { AppShare } from './share'
import type { AppSignIn } from './signIn'

export interface AppWindow {
  readonly id: string
  /** The address that it shows now. */
  readonly url: string
  /** The window that the user sees again once this one is closed; the first one lies over none. */
  readonly below: AppWindow | undefined
  /** Values that the opener gave along, for example a position to show. */
  readonly extras: Record<string, unknown>
  /** Whether the app draws a title bar with a way back above the page. */
  readonly titled: boolean
  /** Loads another address and brings the window to the front. */
  load(url: string): void
  /** The app goes on with those that are left, be it without the first one. */
  close(): void
  /** Calls a global operation of the page that the window shows, if it has one of this name. */
  call(operation: string, ...values: unknown[]): void
}

export interface AppWindowOptions {
  /** Title of a native title bar; without it the page draws its own. */
  title?: string
  /** Text of the waiting indicator that shows until the page has loaded. */
  waiting?: string
  style?: Record<string, unknown>
  extras?: Record<string, unknown>
}

export interface AppWindows {
  current(): AppWindow
  get(id: string): AppWindow | undefined
  open(id: string, url: string, options?: AppWindowOptions): AppWindow
  /** Asks before the back key or button closes the current window; only `false` keeps it open. */
  onBack(handler: () => boolean | undefined): void
  /** Runs once, as soon as the current window is in front again after another one. */
  onReturn(handler: () => void): void
}

export interface AppWaiting {
  setTitle(title: string): void
  close(): void
}

export interface AppNotices {
  toast(text: string): void
  /**
   * `backKey` tells what the device's back key does meanwhile: close the notice, or nothing.
   * Without it the key works on the page as ever. The notice goes with the page that showed it.
   */
  waiting(
    title: string,
    options?: { width?: number; height?: number; backKey?: 'close' | 'none' },
  ): AppWaiting
}

/** The installed app itself. */
export interface AppProperties {
  appId: string
  /** Version name as people read it, and the whole number that updates compare. */
  version: string
  versionCode: number
}

export interface AppRuntime {
  properties(): Promise<AppProperties>
  windows: AppWindows
  notices: AppNotices
  downloads: AppDownloads
  files: AppFiles
  packages: AppPackages
  share: AppShare
  signIn: AppSignIn
  payment: AppPayment
  pictures: AppPictures
  position: AppPosition
  barcodes: AppBarcodes
  maps: AppMaps
  bluetoothLe: AppBluetoothLe
  bluetoothSerial: AppBluetoothSerial
  /** The reader that this app package is made for, when it differs from the setting of the pages' build. */
  chipDeviceType?: string
}

declare global {
  interface Window {
    appRuntime?: AppRuntime
  }
}

/** The windows to which the way back leads. */
function windowsBelow(): AppWindow[] {
  const below: AppWindow[] = []
  let window = appRuntime()?.windows.current().below
  for (; window; window = window.below) below.push(window)
  return below
}

export function closeBelow(): void {
  for (const each of windowsBelow()) each.close()
}

/** The same for those whose user would miss nothing, which only their pages know: `closeIfEmpty` of `wayBack.ts`. */
export function closeEmptyBelow(): void {
  for (const each of windowsBelow()) each.call('closeIfEmpty')
}

/** A page in a dialog's frame uses the services of the window that holds the dialog. */
export function appRuntime(): AppRuntime | undefined {
  if (window.appRuntime) return window.appRuntime
  try {
    return window.parent.appRuntime
  } catch {
    return undefined // the frame's parent is another site's page
  }
}
