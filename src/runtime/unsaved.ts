// What the user has entered on a page and may lose by leaving it. It stays with the page, and comes back when the page is
// loaded again.
//
//   tells of                  what it means
//   `isSaving()`              a save is under way: nobody leaves before its answer, unless that is long in coming
//   `isContentThere()`        something is typed or read that isn't saved, or may not be: whoever leaves is asked
//   `mayBeStored()`           something was sent and no answer came: nobody may say that it isn't stored
//   `hasEntries()`            the first two, or a plain field that was changed: the page isn't loaded anew in passing
//   `keepsFields()`           the screen has an `Unsaved`, be it empty, that keeps the plain fields, too
//
// Plain fields need nothing of their screen: `typedFields.ts` keeps them.
import { confirm } from '#kit'
import { getWorker } from './loginInfo'
import { addStep, keepWithPage, keptWithPage, owner, whenPutAway } from './pageHistory'
import { mayBeStored } from './submission'
import { t } from './texts'

/** Saves under way that keep their user on the page, and those that have been silent for too long to do so. */
const saves = new Set<Promise<unknown>>()
const silent = new Set<Promise<unknown>>()
const PATIENCE = 10_000
/** What is typed on this page and not saved yet. */
let content: Unsaved<unknown> | undefined

export const isSaving = (): boolean => saves.size > 0

/** Nothing leaves the page until `work` is done: whoever saves has to learn how it went. A silent server holds nobody. */
export async function whileSaving<T>(work: Promise<T>): Promise<T> {
  saves.add(work)
  addStep()
  const patience = setTimeout(() => {
    saves.delete(work)
    silent.add(work)
  }, PATIENCE)
  try {
    return await work
  } finally {
    clearTimeout(patience)
    saves.delete(work)
    silent.delete(work)
  }
}

/** Whether something is typed or read here that its user would lose, or nobody knows whether it is saved. */
export const isContentThere = (): boolean => !!content?.isThere || silent.size > 0

/** Whether what is typed may be lost, if there is anything: for whoever is about to lead the user elsewhere. */
export const mayLoseContent = async (): Promise<boolean> =>
  !isContentThere() ||
  confirm(t(silent.size || mayBeStored() ? 'save.msgLeave' : 'common.msgLeaveUnsaved'))

/** All that `hasEntries` tells of but the plain fields. */
export const hasContent = (): boolean => isSaving() || isContentThere()

/** Whether the screen keeps what is typed on it by itself. */
export const keepsFields = (): boolean => !!content?.keepsFields

/** Leads where the user only has a look, and comes back from: what is typed here stays, and nobody asks about it. */
export function stepOut(go: () => void): void {
  if (content) content.stepOut(go)
  else go()
}

/** Loads the page anew; what is typed on it stays. */
export const reloadPage = (): void => stepOut(() => location.reload())

/** Nobody has to be asked any more: what is typed is saved, or given up. */
export const endContent = (): void => content?.end()

/** For a screen that didn't come about: nobody is asked any more, and what was kept waits for the next try. */
export function letGo(): void {
  content = undefined
}

/** What stores what is typed. */
const keepers = new Set<() => void>()

/**
 * Like `whenPutAway`, for what is typed. That is also stored earlier: soon after each change, and with each save and
 * message.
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

interface UnsavedOptions<T> {
  /** The plain fields are among it, unless told otherwise. */
  keepsFields?: boolean
  /** Whether its user would have to do any of it again. What only stays with the page is left without a question. */
  isLoss?(typed: NoInfer<T>): boolean
}

/**
 * What is typed or read on a screen and not saved yet: one for a screen, which is then asked before its user leaves.
 * It stays with the page, and a page that is loaded again finds it in `kept`.
 */
export class Unsaved<T> {
  private isEnded = false
  private isAway = false
  /**
   * Something was typed since the page was loaded, or what had been kept was given up. Before that nothing is stored: the
   * page may not have taken up yet what was kept when it was loaded the last time, and would write over it.
   */
  private hasBegun = false

  /** `read` gives what is typed, or nothing when there is nothing to lose. */
  constructor(
    private readonly read: () => T | undefined,
    private readonly options: UnsavedOptions<T> = {},
  ) {
    content = this
    whenTyped(this.store)
    window.addEventListener('beforeunload', (event) => {
      // After an ended login the way leads to the sign-in and back; what was typed for a company that was left is void.
      if (content !== this || !this.isThere || getWorker() !== owner) return
      // The user goes to look, and comes back to what is kept here.
      if (this.isAway) return
      event.preventDefault()
      event.returnValue = ''
    })
  }

  get isThere(): boolean {
    const typed = this.isEnded ? undefined : this.read()
    return typed !== undefined && (this.options.isLoss?.(typed) ?? true)
  }

  get keepsFields(): boolean {
    return this.options.keepsFields ?? true
  }

  /** What was typed before the page was loaded again. */
  get kept(): T | undefined {
    return keptWithPage('unsaved')
  }

  /** To be called after each change of it, also where something was taken away. */
  keep = (): void => {
    this.hasBegun = true
    keepSoon()
  }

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
    this.forget()
  }

  /** The page takes up something else than what was kept. */
  forget(): void {
    this.hasBegun = true
    this.store()
  }

  private store = (): void => {
    if (content !== this) return
    const typed = this.isEnded ? undefined : this.read()
    this.hasBegun ||= typed !== undefined
    if (this.hasBegun) keepWithPage('unsaved', typed)
  }
}
