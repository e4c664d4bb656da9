/** The distinct chip codes of a reader, in upper case and in the order in which they first came. */
export class CodeList {
  /** Handed to screens as it is: it grows with further codes, until a clear begins a new one. */
  codes: string[] = []
  private known = new Set<string>()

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

  clear(): void {
    this.codes = []
    this.known = new Set()
  }
}
