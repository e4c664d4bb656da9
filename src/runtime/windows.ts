// Opening screens: each in a window of its own in the installed app, in place in a browser.
import { type AppWindow, appRuntime } from '#host'
import { alert } from '#kit'
import { addQuery, getVersion, isOwnPath, makeUrl } from './address'
import { isWeiXin } from './environment'
import { getLoginInfo, getWorker, isOthersPage } from './loginInfo'
import { hasUrlRole } from './rights'
import { t } from './texts'
import { hasTyped } from './typedFields'
import { hashCode } from './values'
import { hasContent, isInDialog, onLeave, replacePage } from './wayBack'

const COLLECT = '/workOrderInfo/addWorkOrderInfo'
const BOUND_ONLY = [COLLECT, '/member/ucenter', 'html/sys/messageInfo/listMessageInfo.html']

/** Loads an address in the current window; what isn't safe to open stays closed. */
export function loadInPlace(address: string, replace = false): void {
  const url = makeUrl(address)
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
      alert(t('common.msgBindMobileFirst', '您还没有绑定手机号，请先绑定手机号！')).then(() =>
        loadInPlace('/html/company/staffInfo/bindLoginName.html'),
      )
      return
    }
  }
  const isOwnScreen = isOwnPath(wanted) && wanted.includes('.html')
  const url = makeUrl(isOwnScreen ? addQuery(wanted, `_=${getVersion()}`) : wanted, isNavMenu)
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
  const id = String(hashCode(url))
  const open = windows.get(id)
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
    alert(t('common.msgNoUrlRight', '您没有打开此功能的权限！'))
    return
  }
  if (inPlace) loadInPlace(address)
  else openWindow(address)
}

const CHANGED = 'reloadList'

/** Something was stored from here, and the screens on the way back still show what was before. */
let isBehindTime = false

const catchUp = () => {
  if (isBehindTime) fireReloadList()
}

/** After each save, so that no screen has to think of those behind it. */
export function catchUpOnLeave(): void {
  isBehindTime = true
  onLeave(catchUp)
}

/** Asks all screens on the way back to load again what they show. */
export function fireReloadList(): void {
  isBehindTime = false
  const windows = appRuntime()?.windows
  if (!windows) return sessionStorage.setItem(CHANGED, String(Date.now()))
  for (let behind = windows.current().opener; behind; behind = behind.opener) behind.fire(CHANGED)
}

/** Asks this screen itself. */
const tell = () => document.dispatchEvent(new CustomEvent(CHANGED, { bubbles: true }))

/**
 * For a way to where this screen's record is changed by somebody who tells nobody here, for example on another site:
 * back from there, this screen loads again, and so do those behind it.
 */
export function reloadOnReturn(): void {
  const windows = appRuntime()?.windows
  if (!windows) return fireReloadList()
  windows.onReturn(() => {
    tell()
    fireReloadList()
  })
}

const LEFT = 'changesElsewhere'

/**
 * For a screen that gives its place to another site, where its record is changed: those behind it load again once the
 * user is back there.
 */
export function reloadBehindOnReturn(): void {
  const opener = appRuntime()?.windows.current().opener
  if (opener) opener.fire(LEFT)
  else fireReloadList()
}

/** What a page shows can be of yesterday when it comes into view again. */
export function watchReturn(): void {
  // What has changed for this screen may be counted on the one behind it, too, like the orders that await a decision.
  window.addEventListener(CHANGED, fireReloadListOnLeave)
  window.addEventListener(LEFT, reloadOnReturn)
  let shown = Date.now()
  let shownTo = getWorker()
  // On the way back a browser may show a page just as it was left, with a list that has changed since.
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    if (getWorker() !== shownTo) return location.reload()
    const isChanged = Number(sessionStorage.getItem(CHANGED)) > shown
    shown = Date.now()
    if (isChanged) tell()
  })
  // In another window somebody else has signed in, or gone over to another company.
  window.addEventListener('storage', () => {
    if (!getLoginInfo().staffId || getWorker() === shownTo) return
    shownTo = getWorker()
    tell()
    whenBack(() => {
      // What is done on a page that stays another's would be refused. Its content waits until its owner is back.
      if (isOthersPage() && !isInDialog() && !hasContent() && !hasTyped()) location.reload()
    })
  })
}

/** For a page that lies behind another window: as soon as the user turns to it. */
function whenBack(run: () => void): void {
  const windows = appRuntime()?.windows
  if (windows) return windows.onReturn(run)
  // Phones hide it, and a desktop can show several side by side.
  document.addEventListener('visibilitychange', run, { once: true })
  window.addEventListener('focus', run, { once: true })
}

/** For a list in which things change that the screen behind it shows or counts; a browser loads that one again anyway. */
export function fireReloadListOnLeave(): void {
  if (appRuntime()) onLeave(fireReloadList)
}
