// The app as it is installed on the handheld.
import type { AppProperties } from '#host'
import { say } from '../texts'
import { closeWindows, openWindow } from './windows'

/**
 * The host's type is read-only for the client; here that is lifted, so the sandbox can change what
 * counts as installed.
 */
export const installed: { -readonly [name in keyof AppProperties]: AppProperties[name] } = {
  appId: 'sandbox',
  version: '1.0.0',
  versionCode: 100,
}

export function startApp(address = '/html/index.html'): void {
  openWindow('start', address, { waiting: say('Starting…', '正在启动…') })
}

export function restartApp(): void {
  // Closing comes first, or the new start window would be closed along with the old ones.
  closeWindows()
  startApp()
}
