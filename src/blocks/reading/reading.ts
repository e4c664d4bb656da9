// What was read of the chips, from the first piece to the save: the one place that knows whether all of it is here.

import type { SledPlaces } from '#devices'
import { isLinen } from './linenCodes'

/** `unfinished`: the reader has told of more than complete readings have brought. */
export type ReadingState = 'empty' | 'reading' | 'unfinished' | 'complete'

/** What a draft keeps of a reading. */
export interface ReadingDraft {
  codes: string[]
  isComplete: boolean
  /** How many of them the last complete reading had left. */
  whole: number
  /** How many pieces there are, where the reader has told. */
  told: number
  leftOut: number
  /** How far the lists of readers are here that keep what they have read. */
  fetched?: SledPlaces
}

export class Reading {
  /** All since the last clear, also what a reader brought that was switched off or changed for another since. */
  private readonly heard = new Set<string>()
  /** The same as the last complete reading left it: what a save can be about. */
  whole: string[] = []
  /** How many pieces the reader has left out, because they were dealt with before. */
  leftOut = 0
  private isUnderWay = false
  private isUnfinished = false
  /** The reader's own list, how far it has been taken over, and how many codes the reader holds, where it tells. */
  private list: string[] = []
  private taken = 0
  private held = 0
  /** How many codes a list held that broke off and that the reader may no longer have. */
  private told = 0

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
      this.told = Math.max(this.told, this.held)
      this.list = list
      this.taken = 0
    }
    for (; this.taken < list.length; this.taken++) {
      const code = list[this.taken]!
      if (code && (this.takesAll || isLinen(code))) this.heard.add(code)
    }
    this.held = held
  }

  /**
   * Answers whether this says anything new: some readers report the end of a reading twice. What the reader has lost
   * since it told of it stays missing until as many pieces are here.
   */
  complete(list: string[]): boolean {
    const held = list === this.list ? this.held : 0
    this.hear(list)
    const isNews = this.isUnderWay || this.heard.size > this.whole.length
    const hasAll = Math.max(this.heard.size, held) >= this.told
    this.end(!hasAll)
    if (!hasAll) return false
    this.told = 0
    if (isNews) this.whole = [...this.heard]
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
    this.told = 0
  }

  get draft(): ReadingDraft | undefined {
    if (!this.heard.size) return undefined
    const isComplete = this.state === 'complete'
    const told = isComplete ? 0 : Math.max(this.told, this.held)
    const { leftOut, whole } = this
    return { codes: [...this.heard], isComplete, whole: whole.length, told, leftOut }
  }

  restore({ codes, isComplete, whole, told, leftOut }: ReadingDraft): void {
    for (const code of codes) this.heard.add(code)
    this.whole = codes.slice(0, whole)
    this.told = told
    this.leftOut = leftOut
    this.isUnfinished = !isComplete
  }
}

/** Codes that can't be linen's are left out, and told of. */
export const faultyIn = (list: string[]): number =>
  list.filter((code) => code && !isLinen(code)).length
