/** The distinct chip codes of a reader, in upper case and in the order in which they first came. */
export class CodeList {
  /** Handed to screens as it is: it grows with further codes, until some of them leave it or a clear begins a new one. */
  codes: string[] = []
  /** All that aren't new when they come. */
  private known = new Set<string>()
  /** Those that have left the list while the reader may still see their chips, and those that have come again since. */
  private done = new Set<string>()
  private again = new Set<string>()
  private handedOver = 0

  get size(): number {
    return this.codes.length
  }

  /** How many codes came that are done with. */
  get leftOut(): number {
    return this.again.size
  }

  /** Answers whether the code is new. Looking it up costs the same however long the list is. */
  add(code: string): boolean {
    const upper = code.toUpperCase()
    if (this.known.has(upper)) {
      if (this.done.size && this.done.has(upper)) this.again.add(upper)
      return false
    }
    this.known.add(upper)
    this.codes.push(upper)
    return true
  }

  has(code: string): boolean {
    return this.known.has(code.toUpperCase())
  }

  /** The codes for the screen, which then has all that are here. */
  handOver(): string[] {
    this.handedOver = this.size
    return this.codes
  }

  get isHandedOver(): boolean {
    return this.handedOver === this.size
  }

  /** These are saved: they leave the list, and aren't new when they come again. */
  finish(codes: string[]): void {
    for (const code of codes) {
      const upper = code.toUpperCase()
      this.done.add(upper)
      this.known.add(upper)
    }
    this.codes = this.codes.filter((code) => !this.done.has(code))
    this.handedOver = 0
  }

  isDone(code: string): boolean {
    return this.done.has(code.toUpperCase())
  }

  /** The reader no longer sees what is done with: whatever comes from now on lies there anew. */
  forgetDone(): void {
    for (const code of this.done) this.known.delete(code)
    this.done.clear()
    this.again.clear()
  }

  clear(): void {
    this.forgetDone()
    this.codes = []
    this.known = new Set()
    this.handedOver = 0
  }
}
