// What was read of the chips, from the first piece to the save: the one place that knows whether all of it is here.

import type { SledsFetched } from '#devices'
import { isLinen } from './linenCodes'

/** `unfinished`: the reader has told of more than complete readings have brought. */
export type ReadingState = 'empty' | 'reading' | 'unfinished' | 'complete'

/** A reader has lost pieces before they were fetched, and then brought another number of them. */
interface Replaced {
  missing: number
  came: number
}

/** What a draft keeps of a reading. */
interface KeptReading {
  codes: string[]
  isComplete: boolean
  /** How many of them the last complete reading had left. */
  whole: number
  /** How many pieces there are, where the reader has told. */
  told: number
  /** These are as in the reading itself. */
  older?: number
  lost?: number
  replaced?: Replaced
  leftOut: number
}

/** Together with what concerns the reader and the screen. */
export interface ReadingDraft extends KeptReading {
  /** How far the lists of readers are here that keep what they have read. */
  fetched?: SledsFetched
  /** How many of the codes the screen has got. */
  toldOf: number
  /** It has gone out to be saved, with what the server had said of it. */
  sent?: { found: unknown } | undefined
}

export class Reading {
  // What is here.
  /** All since the last clear, also what a reader brought that was switched off or changed for another since. */
  private readonly heard = new Set<string>()
  /** The same as the last complete reading left it: what a save can be about. */
  whole: string[] = []
  /** How many pieces the reader has left out, because they were dealt with before. */
  leftOut = 0
  private isUnderWay = false
  private isUnfinished = false
  // What the reader has.
  /** Its list, as far as it has brought it. */
  private list: string[] = []
  /** How much of that has been taken over. */
  private taken = 0
  /** How many codes it holds, where it tells. */
  private held = 0
  /** How many codes were here before that list began. */
  private older = 0
  /** After a restore the reader brings the same list again, from its beginning. */
  private isRestored = false
  // What it no longer has, where a list broke off.
  /** How many codes would be here with those of that list. */
  private told = 0
  /** How many of them were missing when it was gone. What comes in their place may be something else. */
  private lost = 0
  replaced: Replaced | undefined

  constructor(private readonly takesAll = false) {}

  get state(): ReadingState {
    if (this.isUnderWay) return 'reading'
    if (this.isUnfinished) return 'unfinished'
    return this.whole.length ? 'complete' : 'empty'
  }

  /** Of the complete reading; none of one that isn't. The same list until the next is complete. */
  get codes(): string[] {
    return this.state === 'complete' ? this.whole : []
  }

  /** How many codes are here, and of how many, where the reader tells. */
  get count(): { here: number; of: number } {
    return this.held
      ? { here: this.list.length, of: this.held }
      : { here: this.heard.size, of: this.told }
  }

  /** All that is here, whether or not it is everything. */
  get here(): string[] {
    return [...this.heard]
  }

  begin(): void {
    this.isUnderWay = true
  }

  /** Takes over what is new in the reader's list, which grows until a clear begins another. */
  hear(list: string[], held = 0): void {
    if (list !== this.list) {
      if (this.held > this.list.length) this.lose()
      if (!this.isRestored) this.older = this.heard.size
      this.isRestored = false
      this.list = list
      this.taken = 0
    }
    for (; this.taken < list.length; this.taken++) {
      const code = list[this.taken]!
      if (code && (this.takesAll || isLinen(code))) this.heard.add(code)
    }
    this.held = held
  }

  /** The reader no longer has what it told of. */
  lose(): void {
    this.told = this.toldInAll
    this.lost = Math.max(0, this.told - this.heard.size)
  }

  private get toldInAll(): number {
    return Math.max(this.told, this.held && this.older + this.held)
  }

  /**
   * Answers whether this says anything new: some readers report the end of a reading twice. What the reader has lost
   * since it told of it stays missing until as many pieces are here.
   */
  complete(list: string[]): boolean {
    const held = list === this.list ? this.held : 0
    this.hear(list)
    const isNews = this.isUnderWay || this.heard.size > this.whole.length
    const more = this.heard.size - this.told
    const hasAll = more >= 0 || held >= this.told
    this.end(!hasAll)
    if (!hasAll) return false
    if (this.lost && more > 0) this.replaced = { missing: this.lost, came: this.lost + more }
    this.told = 0
    this.lost = 0
    if (this.heard.size > this.whole.length) this.whole = [...this.heard]
    return isNews
  }

  /** Without news all stays as it was before the reading. */
  end(isUnfinished = this.isUnfinished): void {
    this.isUnderWay = false
    this.isUnfinished = isUnfinished
  }

  clear(): void {
    this.end(false)
    this.heard.clear()
    this.whole = []
    this.leftOut = 0
    this.list = []
    this.held = 0
    this.older = 0
    this.isRestored = false
    this.told = 0
    this.lost = 0
    this.replaced = undefined
  }

  get draft(): KeptReading | undefined {
    if (!this.heard.size) return undefined
    const isComplete = this.state === 'complete'
    const told = isComplete ? 0 : this.toldInAll
    const { leftOut, whole, older, lost, replaced } = this
    const codes = [...this.heard]
    return { codes, isComplete, whole: whole.length, told, older, lost, replaced, leftOut }
  }

  restore(draft: KeptReading): void {
    const { codes, isComplete, whole, told, older = 0, lost = 0, replaced, leftOut } = draft
    for (const code of codes) this.heard.add(code)
    this.whole = codes.slice(0, whole)
    Object.assign(this, { told, older, lost, replaced, leftOut })
    this.isUnfinished = !isComplete
    this.isRestored = true
  }
}

/** Codes that can't be linen's are left out, and told of. */
export const faultyIn = (list: string[]): number =>
  list.filter((code) => code && !isLinen(code)).length
