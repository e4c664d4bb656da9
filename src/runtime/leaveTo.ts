import { appRuntime } from '#host'
import { makeUrl } from './address'
import { goBack } from './wayBack'
import { loadInPlace, openWindow } from './windows'

const pathOf = (url: string) => url.split('?')[0]!

/** What a screen was opened for: the release that each address is marked with is no part of it. */
const queryOf = (url: string) =>
  [...new URLSearchParams(url.slice(pathOf(url).length))]
    .filter(([name, value]) => value && name !== '_')
    .sort()
    .join()

/** The address that the way back leads to. */
function behind(): string {
  const windows = appRuntime()?.windows
  return (windows ? windows.current().below?.url : document.referrer) ?? ''
}

const isScreen = (url: string, address: string) => pathOf(url).endsWith(pathOf(makeUrl(address)))

/**
 * To the record's list, which loads afresh. A list that opened this screen isn't opened a second time.
 * Without a list it is back to where the user came from.
 */
export function leaveTo(list: string | undefined): void {
  if (!list || isScreen(behind(), list)) goBack()
  else loadInPlace(list, true)
}

/**
 * To the other one of two screens that link to each other: where it is the one behind, it is there as it was left. The
 * same screen can be there for somebody else's records.
 */
export function turnTo(other: string): void {
  if (isScreen(behind(), other) && queryOf(behind()) === queryOf(other)) goBack()
  else openWindow(other)
}
