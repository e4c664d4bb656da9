import { appRuntime } from '#host'
import { makeUrl } from './address'
import { goBack } from './wayBack'
import { loadInPlace, openWindow } from './windows'

const pathOf = (url = '') => url.split('?')[0]!

/** Whether the way back leads to the screen of this address, whatever it was opened with. */
function isBehind(address: string): boolean {
  const windows = appRuntime()?.windows
  const behind = windows ? windows.current().below?.url : document.referrer
  return pathOf(behind).endsWith(pathOf(makeUrl(address)))
}

/**
 * To the record's list, which loads afresh. A list that opened this screen isn't opened a second time.
 * Without a list it is back to where the user came from.
 */
export function leaveTo(list: string | undefined): void {
  if (!list || isBehind(list)) goBack()
  else loadInPlace(list, true)
}

/** To the other one of two screens that link to each other: where it is the one behind, it is there as it was left. */
export function turnTo(other: string): void {
  if (isBehind(other)) goBack()
  else openWindow(other)
}
