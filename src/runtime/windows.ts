// Opening screens: each in a window of its own in the installed app, in place in a browser.
//
//   call                      for
//   `openWindow(address)`     a screen from which the user comes back here: the usual way
//   `openUrl(address)`        the same, if the user's roles allow it
//   `loadInPlace(address)`    what goes on in this window; with `replace` this screen can't be come back to
//   `clicked(address, …)`     a native window with a title bar, or with values for the new screen
//
// In the app a window is one step back, whatever has been opened in it: a screen that opens another one in its place is
// lost to the back key. So only what has done its work, like a saved form, gives its place away.
import { type AppWindow, appRuntime } from '#host'
import { alert } from '#kit'
import { addQuery, getVersion, isHttp, isOwnPath, makeUrl, ownScreen } from './address'
import { tellNewsElsewhere } from './changes'
import { isWeiXin } from './environment'
import { getLoginInfo } from './loginInfo'
import { isInDialog } from './pageHistory'
import { hasUrlRole } from './rights'
import { t } from './texts'
import { hashCode } from './values'
import { replacePage } from './wayBack'

const COLLECT = '/workOrderInfo/addWorkOrderInfo'
const BOUND_ONLY = [COLLECT, '/member/ucenter', 'html/sys/messageInfo/listMessageInfo.html']

/** At another site what our screens show may be changed: a contract is signed, a bill is paid. */
function leadTo(address: string, isNavMenu = false): string {
  const url = makeUrl(address, isNavMenu)
  if (isHttp(url) && !ownScreen(url)) tellNewsElsewhere()
  return url
}

/** Loads an address in the current window; what isn't safe to open stays closed. */
export function loadInPlace(address: string, replace = false): void {
  const url = leadTo(address)
  if (!url) return
  // A picker in a dialog's frame leads the screen that holds the dialog.
  if (isInDialog()) window.parent.location.assign(url)
  else if (replace) replacePage(url)
  else location.assign(url)
}

/** Where the collect entry leads: by company type, and for washing staff to the screen they used last. */
function collectScreen(address: string): string {
  const { comType, defAddWorkOrderUrl } = getLoginInfo()
  if (comType === '02') return '/html/washing/customerOrderInfo/listCustomerOrderInfo.html'
  if (comType === '03') return '/html/storage/storageInfo/listStorageInfo.html'
  // Some screens store their address without its ending.
  const last = defAddWorkOrderUrl?.replace(/^[^.?]+(?=\?|$)/, '$&.html')
  const wanted = last && !address.includes('m=1') ? last : address
  // Tag readers can't be reached from WeChat.
  if (isWeiXin() && comType === '01' && wanted.includes(COLLECT)) {
    return '/html/washing/workOrderInfo/addWorkOrderInfo.html'
  }
  return wanted
}

export function openWindow(address: string, target?: string | null, isNavMenu = false): void {
  if (!address) return
  let wanted = address
  if (BOUND_ONLY.some((piece) => address.includes(piece))) {
    if (address.includes(COLLECT)) wanted = collectScreen(address)
    const { openId, loginName } = getLoginInfo()
    if (openId && !loginName) {
      alert(t('common.msgBindMobileFirst')).then(() =>
        loadInPlace('/html/company/staffInfo/bindLoginName.html'),
      )
      return
    }
  }
  const isOwnScreen = isOwnPath(wanted) && wanted.includes('.html')
  const url = leadTo(isOwnScreen ? addQuery(wanted, `_=${getVersion()}`) : wanted, isNavMenu)
  if (!url) return
  if (target === '_self') {
    location.assign(url)
    return
  }
  for (const menu of document.querySelectorAll<HTMLElement>('.pop-menu')) menu.hidden = true
  const windows = appRuntime()?.windows
  if (!windows) {
    location.assign(url)
    return
  }
  let id = String(hashCode(url))
  let open = windows.get(id)
  // Another page can have taken the place of this one in its window, like the list after a save. It stays there.
  for (; open && open.url !== url; open = windows.get(id)) id += '+'
  if (open) open.load(url)
  else windows.open(id, url, { waiting: t('common.txtOpening', '正在加载...') })
}

/** Opens a screen in a native window with a title bar; `extras` are values that the new screen reads from its window. */
export function clicked(
  address: string,
  title?: string,
  style?: Record<string, unknown>,
  extras?: Record<string, unknown>,
): AppWindow | undefined {
  const windows = appRuntime()?.windows
  const url = makeUrl(address)
  if (!windows || !url) {
    openWindow(address)
    return undefined
  }
  return windows.open(url, url, { title: title ?? '', style: style ?? {}, extras: extras ?? {} })
}

/** Opens an address when the user's roles allow it. */
export function openUrl(address: string, inPlace = false): void {
  if (!hasUrlRole(address)) {
    alert(t('common.msgNoUrlRight'))
    return
  }
  if (inPlace) loadInPlace(address)
  else openWindow(address)
}
