// The back key. The installed app asks the page before it closes a window. A browser walks through its history:
// what has to be left first, a picker over the page or something typed, gets a step of its own there.
import { appRuntime } from '#host'
import { getWorker } from './loginInfo'

/** Whose page it is: its login may have ended by the time something is kept. */
const worker = getWorker()

/**
 * Keeps small data with this page until it is left: after an ended login, and when a phone has put the page away and
 * loads it again, it is there once more, for the same person at the same company. `undefined` takes it away.
 */
export function keepWithPage(key: string, value: unknown): void {
  const { kept } = ofWorker()
  history.replaceState({ ...history.state, owner: worker, kept: { ...kept, [key]: value } }, '')
}

export const keptWithPage = <T>(key: string): T | undefined => ofWorker().kept?.[key] as T

const ofWorker = (): { kept?: Record<string, unknown> } =>
  history.state?.owner === worker ? history.state : {}

/** Whether this page is shown in a picker's dialog, which answers for it. */
export const isInDialog = (): boolean => !!window.frameElement?.hasAttribute('data-dialog')

interface Step {
  /** There is no page before this one. */
  isFirst: boolean
}

const stepNow = (): Step | undefined => history.state?.step

let step = stepNow()
/** What follows once the step is behind us, when that has been decided before. */
let decided: (() => void) | undefined

/** Lets a browser's back key stay on the page once more. Whoever finds nothing left to leave passes over the step. */
export function addStep(): void {
  if (step || appRuntime() || isInDialog()) return
  step = { isFirst: history.length === 1 }
  const { state } = history
  // What is kept with the history moves along.
  history.replaceState(null, '')
  history.pushState({ ...state, step }, '')
}

export function watchBackKey(mayLeave: () => boolean): void {
  const windows = appRuntime()?.windows
  if (windows) return windows.onBack(mayLeave)
  window.addEventListener('popstate', () => {
    const before = step
    step = stepNow()
    if (!before || step) return
    const go = decided ?? (mayLeave() ? () => history.back() : addStep)
    decided = undefined
    go()
  })
}

/** Goes back to the page before; false when there is none. */
export function toPageBefore(): boolean {
  if (step ? step.isFirst : history.length === 1) return false
  if (step) decided = () => history.back()
  history.back()
  return true
}

/** Shows another page in the place of this one and its step. */
export function replacePage(url: string): void {
  if (!step) return location.replace(url)
  decided = () => location.replace(url)
  history.back()
}
