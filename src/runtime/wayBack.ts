// The way back from a page: everything that the back key, the button in the title bar and the screens themselves do
// to leave it, and what stays with a page until it is left.
//
// The installed app asks the page before it closes a window. A browser doesn't ask, it walks through its history. So a
// page that has something in the way (a picker, typed content, a save) lays a step of its own over its place there:
//
//     page before  →  this page, `under` its step  →  the step `over` it, where the user is
//
// The back key then leads from `over` to `under`, which the page hears of. It goes on back, or lays the step anew.
import { appRuntime } from '#host'
import { closeTop, confirm, watchLayers } from '#kit'
import { makeUrl } from './address'
import { isWeiXin } from './environment'
import { getLoginInfo, getWorker, homeScreen, pageOwner } from './loginInfo'
import { t } from './texts'

/** What this page's place in the history holds. A page without a step has no `place`. */
interface Place {
  place?: 'under' | 'over'
  /** No page lies before it. */
  isFirst?: boolean
  /** By whose it is: what one person has typed waits there while another one looks at the page. */
  kept?: Record<string, Record<string, unknown>>
}

const placeNow = (): Place => history.state ?? {}
const isOver = (): boolean => placeNow().place === 'over'

/** Seen when the page is opened: later on, pages that lie ahead count as well. */
const isFirst = history.length === 1 || Boolean(placeNow().isFirst)
if (isFirst) history.replaceState({ ...placeNow(), isFirst }, '')

/** Whether this page is shown in a picker's dialog, which answers for its way back. */
export const isInDialog = (): boolean => !!window.frameElement?.hasAttribute('data-dialog')

// What stays with the page

const owner = getWorker(pageOwner())
const keptByAll = placeNow().kept ?? {}
const kept = (keptByAll[owner] ??= {})

/**
 * Keeps small data with this page until it is left: after an ended login, and when a phone has put the page away and
 * loads it again, it is there once more, for the same person at the same company. `undefined` takes it away.
 */
export function keepWithPage(key: string, value: unknown): void {
  kept[key] = value
  history.replaceState({ ...placeNow(), kept: keptByAll }, '')
}

export const keptWithPage = <T>(key: string): T | undefined => kept[key] as T | undefined

declare global {
  interface Window {
    /** Of the screen: a picker's page ends with its dialog, and has that of the screen that opened it. */
    screenMemory?: { keep: typeof keepWithPage; kept: typeof keptWithPage }
  }
}
window.screenMemory = (isInDialog() && window.parent.screenMemory) || {
  keep: keepWithPage,
  kept: keptWithPage,
}

/** The page shows another record now: its address follows, so that a page that is loaded again shows the same. */
export function changeAddress(address: string): void {
  history.replaceState(history.state, '', address)
}

// What is in the way

/** Saves under way. */
let saves = 0
/** What is typed on this page and not saved yet. */
let content: Unsaved<unknown> | undefined

/** Nothing leaves the page until `work` is done: whoever saves has to learn how it went. */
export async function whileSaving<T>(work: Promise<T>): Promise<T> {
  saves++
  addStep()
  try {
    return await work
  } finally {
    saves--
  }
}

/** Whether the user may leave now. What is in the way has been closed, or asks and then goes on by itself. */
function mayLeave(): boolean {
  if (saves || closeTop()) return false
  if (!content?.isThere) return true
  mayLoseContent().then((leaves) => leaves && goBack())
  return false
}

let mayBeStored = () => false

/** Tells how to find out whether the content may be stored although no answer came: nobody must say then that it isn't. */
export function watchStored(ask: typeof mayBeStored): void {
  mayBeStored = ask
}

/** Whether what is typed may be lost, if there is anything: for whoever is about to lead the user elsewhere. */
export const mayLoseContent = async (): Promise<boolean> =>
  !content?.isThere || confirm(t(mayBeStored() ? 'save.msgLeave' : 'common.msgLeaveUnsaved'))

/** Whether something is typed or read here, or was sent and may not be stored: it would be missed on a page loaded anew. */
export const hasContent = (): boolean => saves > 0 || !!content?.isThere || mayBeStored()

/** Whether the screen keeps what is typed on it by itself. */
export const hasDraft = (): boolean => !!content

/** Leads where the user only has a look, and comes back from: what is typed here stays, and nobody asks about it. */
export function stepOut(go: () => void): void {
  if (content) content.stepOut(go)
  else go()
}

/** Loads the page anew; what is typed on it stays. */
export const reloadPage = (): void => stepOut(() => location.reload())

/** For a screen that didn't come about: nobody is asked any more, and what was kept waits for the next try. */
export function letGo(): void {
  content = undefined
}

/** Runs `store` whenever this page may be about to be put away. */
export function whenPutAway(store: () => void): void {
  document.addEventListener('visibilitychange', store)
  window.addEventListener('pagehide', store)
}

/** What stores what is typed. */
const keepers = new Set<() => void>()

/**
 * The same for what is typed, which is also stored earlier: soon after each change, and with each save and message. Once
 * the page that may follow is on its way, a browser needn't take anything up any more.
 */
export function whenTyped(store: () => void): void {
  keepers.add(store)
  whenPutAway(store)
}

/**
 * Stores what is typed, or that it was given up, right after what runs now: nothing that goes wrong there stops a save or
 * a message.
 */
export const keepTyped = (): void =>
  queueMicrotask(() => {
    for (const store of keepers) store()
  })

let timer = 0

/** To be called after each change of what is typed. */
export function keepSoon(): void {
  clearTimeout(timer)
  timer = window.setTimeout(() => {
    keepTyped()
    if (content?.isThere) addStep()
  }, 300)
}

/**
 * What is typed or read on a screen and not saved yet: one for a screen, which is then asked before its user leaves.
 * It stays with the page, and a page that is loaded again finds it in `kept`.
 */
export class Unsaved<T> {
  private isEnded = false
  private isAway = false
  /** Until then the page may still be about to take up what was kept. */
  private wasThere = false

  /** `read` gives what is typed, or nothing when there is nothing to lose. */
  constructor(private readonly read: () => T | undefined) {
    content = this
    whenTyped(this.store)
    window.addEventListener('beforeunload', (event) => {
      // After an ended login the way leads to the sign-in and back; what was typed for a company that was left is void.
      if (content !== this || !this.isThere || getWorker() !== owner) return
      // The user goes to look, and comes back to what is kept here.
      if (mayBeStored() || this.isAway) return
      event.preventDefault()
      event.returnValue = ''
    })
  }

  get isThere(): boolean {
    return !this.isEnded && this.read() !== undefined
  }

  /** What was typed before the page was loaded again. */
  get kept(): T | undefined {
    return keptWithPage('unsaved')
  }

  keep = keepSoon

  /** Leads to a screen from which the user comes back: nobody has to ask what becomes of the content. */
  stepOut(go: () => void): void {
    this.store()
    this.isAway = true
    window.addEventListener('pageshow', () => (this.isAway = false), { once: true })
    go()
  }

  /** Saved, or given up. */
  end(): void {
    clearTimeout(timer)
    this.isEnded = true
    this.wasThere = true
    this.store()
  }

  private store = (): void => {
    if (content !== this) return
    const typed = this.isEnded ? undefined : this.read()
    this.wasThere ||= typed !== undefined
    if (this.wasThere) keepWithPage('unsaved', typed)
  }
}

// Leaving

/** Lets a browser's back key stay on the page once more. */
function addStep(): void {
  if (isOver() || appRuntime() || isInDialog()) return
  history.replaceState({ place: 'under', isFirst }, '')
  history.pushState({ place: 'over', isFirst, kept: keptByAll }, '')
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
    window.isSaving = () => saves > 0
    return
  }
  appRuntime()?.windows.onBack(() => {
    if (!mayLeave()) return false
    if (closesWindow()) tellLeaving()
    else goBack()
    return closesWindow()
  })
  watchLayers((layer) => {
    keepTyped()
    // Often a question is followed by another page.
    if (!layer.querySelector('[role=alertdialog]')) addStep()
  })
}

/** In the app the second tap of two finds the window behind, and isn't meant for it. */
const TAP = 600
let inFrontSince = -TAP

export function comeToFront(): void {
  inFrontSince = performance.now()
}

/** The back button of the title bar. */
export function leave(): void {
  if (performance.now() - inFrontSince > TAP && mayLeave()) goBack()
}

/** Leaves the screen without asking. */
export function goBack(): void {
  // The browser would ask, too.
  content?.end()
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
  content?.end()
  const go = () => location.replace(url)
  if (!isOver()) return go()
  if (!decided) history.back()
  decided = go
}

const leaving = new Set<() => void>()

/** Runs once when the screen is left, whichever way: what links the screen to a device must not outlive it. */
export function onLeave(handler: () => void): void {
  if (!leaving.size) window.addEventListener('pagehide', tellLeaving)
  leaving.add(handler)
}

function tellLeaving(): void {
  for (const handler of leaving) {
    leaving.delete(handler)
    handler()
  }
}
