import { appRuntime } from '#host'
import { makeUrl } from './address'
import { goBack } from './wayBack'
import { loadInPlace, openWindow } from './windows'

/** Whether the way back leads to this address, but for the part of it that doesn't matter. */
function isBehind(address: string, part: RegExp): boolean {
  const windows = appRuntime()?.windows
  const behind = windows ? windows.current().below?.url : document.referrer
  return !!behind?.replace(part, '').endsWith(makeUrl(address).replace(part, ''))
}

/**
 * To the record's list, which loads afresh. A list that opened this screen isn't opened a second time, whatever it was
 * asked for. Without a list it is back to where the user came from.
 */
export function leaveTo(list: string | undefined): void {
  if (!list || isBehind(list, /\?.*/)) goBack()
  else loadInPlace(list, true)
}

/**
 * To the other one of two screens that link to each other: where it is the one behind, it is there as it was left. The
 * same screen can stand there for somebody else's records, whatever release its address is marked with.
 */
export function turnTo(other: string): void {
  if (isBehind(other, /[?&]_=.*/)) goBack()
  else openWindow(other)
}
