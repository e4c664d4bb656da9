/** The distinct chip codes of a reader, in upper case and in the order in which they first came. */
export class CodeList {
  /** Handed to screens as it is: it grows with further codes, until a clear begins a new one. */
  codes: string[] = []
  private known = new Set<string>()
  private handedOver = 0

  get size(): number {
    return this.codes.length
  }

  /** Answers whether the code is new. Looking it up costs the same however long the list is. */
  add(code: string): boolean {
    const upper = code.toUpperCase()
    if (this.known.has(upper)) return false
    this.known.add(upper)
    this.codes.push(upper)
    return true
  }

  /** The codes for the screen, which then has all that are here. */
  handOver(): string[] {
    this.handedOver = this.size
    return this.codes
  }

  get isHandedOver(): boolean {
    return this.handedOver === this.size
  }

  clear(): void {
    this.codes = []
    this.handedOver = 0
    this.known = new Set()
  }
}
