// Where the way leads once a record has been saved or deleted.
import { appRuntime } from '#host'
import {
  addQuery,
  fireReloadList,
  getVersion,
  goBack,
  hashCode,
  loadInPlace,
  makeUrl,
} from '#runtime'

/** Whether the screen that opened this one is the one of this address. */
function isBehind(address: string): boolean {
  const url = makeUrl(address)
  const windows = appRuntime()?.windows
  // Windows are named by their addresses.
  if (windows) return windows.opener()?.id === String(hashCode(addQuery(url, `_=${getVersion()}`)))
  return document.referrer.split('?')[0]!.endsWith(url.split('?')[0]!)
}

/**
 * To the record's list, which loads afresh. A list that opened this screen isn't opened a second time.
 * Without a list it is back to where the user came from.
 */
export function leaveTo(list: string | undefined): void {
  fireReloadList()
  if (!list || isBehind(list)) goBack()
  else loadInPlace(list, true)
}
