// This page in the browser's history: what is kept there until the page is left, and the step that lets it hear of the
// back key.
//
// The installed app asks the page before it closes a window. A browser doesn't ask, it walks through its history. So a
// page that has something in the way (a picker, typed content, a save) lays a step of its own over its place there:
//
//     page before  →  this page, `under` its step  →  the step `over` it, where the user is
//
// The back key then leads from `over` to `under`, which the page hears of. It goes on back, or lays the step anew; see
// `wayBack.ts`.
import { appRuntime } from '#host'
import { getWorker, pageOwner } from './loginInfo'

/** What this page's place in the history holds. A page without a step has no `place`. */
interface Place {
  place?: 'under' | 'over'
  /** No page lies before it. */
  isFirst?: boolean
  /** By whose it is: what one person has typed waits there while another one looks at the page. */
  kept?: Record<string, Record<string, unknown>>
}

export const placeNow = (): Place => history.state ?? {}
export const isOver = (): boolean => placeNow().place === 'over'

/** Whether this page is shown in a picker's dialog, which answers for its way back. */
export const isInDialog = (): boolean => !!window.frameElement?.hasAttribute('data-dialog')

/** Whether the way back leads through the browser's history. */
const usesHistory = () => !appRuntime() && !isInDialog()

// Where a page is loaded anew without a signal, the browser shows one of its own, and that wipes what is kept here. So the
// tab has a copy, always of the page that it shows now: what is opened from another page finds that one's, and begins empty.
const COPY = 'keptHere'

function copyKept(): void {
  if (!usesHistory()) return
  try {
    sessionStorage.setItem(COPY, JSON.stringify([location.href, keptByAll]))
  } catch {} // It is full.
}

function wipedKept(): Place['kept'] {
  if (history.state) return undefined
  const [address, kept] = JSON.parse(sessionStorage.getItem(COPY) ?? '[]')
  return address === location.href ? kept : undefined
}

/** What is kept here, by whose it is. */
const keptByAll = placeNow().kept ?? wipedKept() ?? {}
window.addEventListener('pageshow', copyKept)

/** Seen when the page is opened: later on, pages that lie ahead count as well. */
export const isFirst = history.length === 1 || Boolean(placeNow().isFirst)
if (isFirst) history.replaceState({ ...placeNow(), isFirst }, '')

/** Whose page it was when it was opened. */
export const owner = getWorker(pageOwner())
const kept = (keptByAll[owner] ??= {})

/**
 * Keeps small data with this page until it is left: after an ended login, and when a phone has put the page away and
 * loads it again, it is there once more, for the same person at the same company. `undefined` takes it away.
 */
export function keepWithPage(key: string, value: unknown): void {
  kept[key] = value
  history.replaceState({ ...placeNow(), kept: keptByAll }, '')
  copyKept()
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
  copyKept()
}

/** Lets a browser's back key stay on the page once more. */
export function addStep(): void {
  if (isOver() || !usesHistory()) return
  history.replaceState({ place: 'under', isFirst }, '')
  history.pushState({ place: 'over', isFirst, kept: keptByAll }, '')
}

/**
 * Runs `store` whenever this page may be about to be put away. Once the page that follows is on its way, a browser needn't
 * take anything up any more: only `beforeunload` comes early enough for what was typed last, and not everywhere.
 */
export function whenPutAway(store: () => void): void {
  document.addEventListener('visibilitychange', store)
  window.addEventListener('beforeunload', store)
  window.addEventListener('pagehide', store)
}
