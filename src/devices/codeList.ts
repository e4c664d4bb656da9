import { keepWithPage, keptWithPage } from '#runtime'

const SAVED = 'savedChips'
/** Linen that was saved and not seen for so long has been on its way since. */
const SOME_MINUTES = 300_000

/**
 * The distinct chip codes that were read, in upper case and in the order in which they first came: one list for all readers
 * of a page. Codes leave it when they are saved or cleared, and in no other way.
 */
export class CodeList {
  /** Handed to screens as it is: it grows with further codes, until a save or a clear begins another. */
  codes: string[] = []
  /** All that aren't new when they come. */
  private known = new Set<string>()
  /** Those of chips that can't be in linen. */
  private others = new Set<string>()
  /** When chips were last seen that are saved and may still lie there, also once the page is loaded again. */
  private readonly saved = new Map<string, number>(keptWithPage(SAVED))
  /** A reading has come to its end with these codes. */
  isComplete = true

  constructor(private readonly accepts: (code: string) => boolean = () => true) {}

  /** Of all that lies there, also of what isn't linen. */
  get size(): number {
    return this.codes.length + this.others.size
  }

  /** How many chips were left out because they can't be in linen. */
  get faulty(): number {
    return this.others.size
  }

  /**
   * Answers whether the code is new. That of a saved chip is, too, when it was last seen before `gone`. Looking it up costs
   * the same however long the list is.
   */
  add(code: string, gone = 0): boolean {
    const upper = code.toUpperCase()
    if (this.known.has(upper)) return false
    const now = Date.now()
    if ((this.saved.get(upper) ?? 0) > Math.max(gone, now - SOME_MINUTES)) {
      this.saved.set(upper, now)
      return false
    }
    this.known.add(upper)
    if (this.accepts(upper)) this.codes.push(upper)
    else this.others.add(upper)
    this.isComplete = false
    return true
  }

  /** A reading has brought all that lies there. */
  complete(): string[] {
    this.isComplete = true
    return this.codes
  }

  /** The page was loaded again, and its reading with it. */
  restore(codes: string[], isComplete: boolean): void {
    // Some of them may have been saved before.
    for (const code of codes) this.add(code, Infinity)
    this.isComplete = isComplete
  }

  /** These are saved: they leave the list, and aren't new when they come again. */
  remove(codes: string[]): void {
    const now = Date.now()
    for (const [code, seenAt] of this.saved) {
      if (seenAt < now - SOME_MINUTES) this.saved.delete(code)
    }
    for (const code of codes) {
      this.known.delete(code)
      this.saved.set(code, now)
    }
    keepWithPage(SAVED, [...this.saved])
    this.others.clear()
    this.codes = this.codes.filter((code) => this.known.has(code))
  }

  /** The reader no longer sees what was saved: whatever comes from now on lies there anew. */
  forgetSaved(): void {
    this.saved.clear()
    keepWithPage(SAVED, undefined)
  }

  clear(): void {
    this.codes = []
    this.known = new Set()
    this.others = new Set()
    this.forgetSaved()
    this.isComplete = true
  }
}
