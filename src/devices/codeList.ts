import { keepOnDevice, keepWithPage, keptOnDevice, keptWithPage } from '#runtime'

const LEFT = 'leftCodes'
const SAVED = 'savedCodes'
type Left = Pick<CodeList, 'codes' | 'isComplete' | 'readBefore'>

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
  /** Those that were saved while a reader may still see their chips, also once the page is loaded again. */
  private readonly saved = new Set<string>(keptWithPage(SAVED))
  /** A reading has come to its end with these codes. */
  isComplete = true
  /** How many of them another screen had left. */
  readBefore = 0

  constructor(private readonly accepts: (code: string) => boolean = () => true) {}

  /** Of all that lies there, also of what isn't linen. */
  get size(): number {
    return this.codes.length + this.others.size
  }

  /** How many chips were left out because they can't be in linen. */
  get faulty(): number {
    return this.others.size
  }

  /** Answers whether the code is new. Looking it up costs the same however long the list is. */
  add(code: string): boolean {
    const upper = code.toUpperCase()
    if (this.known.has(upper) || this.saved.has(upper)) return false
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
    for (const code of codes) this.add(code)
    this.isComplete = isComplete
  }

  /** The screen is left, and what was read waits for the next one: for a reader that keeps no list of its own. */
  leave(): void {
    const { codes, isComplete, readBefore } = this
    if (codes.length) keepOnDevice(LEFT, { codes, isComplete, readBefore })
  }

  /** Answers whether a screen before this one had left codes that weren't here yet. */
  takeUp(): boolean {
    const left = keptOnDevice<Left>(LEFT)
    if (!left) return false
    const { length } = this.codes
    this.restore(left.codes, left.isComplete && this.isComplete)
    const more = this.codes.length - length
    this.readBefore ||= more || left.readBefore
    return more > 0
  }

  /** A screen behind may know less of what waits than there is. */
  private forgetLeft(codes: string[]): void {
    this.readBefore = 0
    const left = keptOnDevice<Left>(LEFT)
    const gone = new Set(codes)
    const rest = left?.codes.filter((code) => !gone.has(code)) ?? []
    keepOnDevice(LEFT, rest.length ? { ...left, codes: rest } : null)
  }

  /** These are saved: they leave the list, and aren't new when they come again. */
  remove(codes: string[]): void {
    this.forgetLeft(codes)
    for (const code of codes) {
      this.known.delete(code)
      this.saved.add(code)
    }
    keepWithPage(SAVED, [...this.saved])
    this.others.clear()
    this.codes = this.codes.filter((code) => this.known.has(code))
  }

  isSaved(code: string): boolean {
    return this.saved.has(code.toUpperCase())
  }

  /** The reader no longer sees what was saved: whatever comes from now on lies there anew. */
  forgetSaved(): void {
    this.saved.clear()
    keepWithPage(SAVED, undefined)
  }

  clear(): void {
    this.readBefore = 0
    keepOnDevice(LEFT, null)
    this.codes = []
    this.known = new Set()
    this.others = new Set()
    this.forgetSaved()
    this.isComplete = true
  }
}
