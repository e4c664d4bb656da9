// The way back from a page: everything that the back key, the button in the title bar and the screens themselves do to
// leave it.
//
// In a browser it leads through the pages that were opened one after the other, in the app from window to window, see
// `windows.ts`.
import { appRuntime } from '#host'
import { closeTop, watchLayers } from '#kit'
import { makeUrl } from './address'
import { isWeiXin } from './environment'
import { getLoginInfo, homeScreen } from './loginInfo'
import { addStep, isFirst, isInDialog, isOver, placeNow } from './pageHistory'
import { hasEntries } from './typedFields'
import { endContent, isContentThere, isSaving, keepTyped, mayLoseContent } from './unsaved'

declare global {
  interface Window {
    /** Closes this window of the app while another one lies over it, unless something is typed here. */
    closeIfEmpty?: () => void
  }
}

/** Whether the user may leave now. What is in the way has been closed, or asks and then goes on by itself. */
function mayLeave(): boolean {
  if (isSaving() || closeTop()) return false
  if (!isContentThere()) return true
  mayLoseContent().then((leaves) => leaves && goBack())
  return false
}

/** What follows once the step is behind us, when that has been decided before. */
let decided: (() => void) | undefined

// From the first moment on: a page may lead the user elsewhere before its screen has started.
window.addEventListener('popstate', () => {
  if (placeNow().place !== 'under') return
  const go = decided ?? (mayLeave() ? toPageBefore : addStep)
  decided = undefined
  go()
})

/** Called once by every screen. */
export function watchWayBack(): void {
  if (isInDialog()) {
    window.staysOnBack = () => !mayLeave()
    window.isSaving = isSaving
    return
  }
  appRuntime()?.windows.onBack(() => {
    if (!mayLeave()) return false
    if (closesWindow()) tellLeaving()
    else goBack()
    return closesWindow()
  })
  window.closeIfEmpty = () => {
    if (hasEntries()) return
    tellLeaving()
    appRuntime()?.windows.current().close()
  }
  watchLayers((layer) => {
    keepTyped()
    // Often a question is followed by another page.
    if (!layer.querySelector('[role=alertdialog]')) addStep()
  })
}

const TAPPED = 'tappedBack'

/** The back button of the title bar. In the app the second tap of two finds the window behind, and isn't meant for it. */
export function leave(): void {
  const now = Date.now()
  if (appRuntime() && Math.abs(now - Number(localStorage.getItem(TAPPED))) < 400) return
  if (!mayLeave()) return
  localStorage.setItem(TAPPED, String(now))
  goBack()
}

/** Leaves the screen without asking. */
export function goBack(): void {
  // The browser would ask, too.
  endContent()
  tellLeaving()
  const windows = appRuntime()?.windows
  if (closesWindow()) windows?.current().close()
  else if (windows || !toPageBefore()) replacePage(makeUrl(firstScreen()))
}

/** The window with which the app starts leads from screen to screen, and is closed from the first one only. */
function closesWindow(): boolean {
  const windows = appRuntime()?.windows
  if (!windows) return false
  return !!windows.current().below || location.href.startsWith(makeUrl(firstScreen()))
}

/** Where the way back ends. Guests, to whom somebody has sent an article, have no menu yet; WeChat signs them in. */
function firstScreen(): string {
  if (getLoginInfo().staffId) return homeScreen()
  return isWeiXin() ? '/html/index.html' : '/html/member/login.html'
}

/** A second tap while the page before is on its way must not lead past it. */
const TAPS_APART = 3000
let isLeaving = false

/** Goes to the page that was shown before this one; false when there is none. */
export function toPageBefore(): boolean {
  const steps = isOver() ? 2 : 1
  // Older browsers only tell how many places there are, also those that lie ahead.
  const before = window.navigation?.currentEntry?.index ?? (isFirst ? 0 : history.length - 1)
  if (before < steps) return false
  if (!isLeaving) history.go(-steps)
  isLeaving = true
  setTimeout(() => {
    isLeaving = false
  }, TAPS_APART)
  return true
}

/** Shows another page in the place of this one, its step and all that was typed on it. */
export function replacePage(url: string): void {
  endContent()
  const go = () => location.replace(url)
  if (!isOver()) return go()
  if (!decided) history.back()
  decided = go
}

type LeaveHandler = () => void
const leaving = new Set<LeaveHandler>()

/** Runs once when the screen is left, whichever way: what links the screen to a device must not outlive it. */
export function onLeave(handler: LeaveHandler): void {
  if (!leaving.size) window.addEventListener('pagehide', tellLeaving)
  leaving.add(handler)
}

function tellLeaving(): void {
  for (const handler of leaving) {
    leaving.delete(handler)
    handler()
  }
}
