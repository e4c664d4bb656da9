// Finds chip codes in what a sled sends by itself, in pieces as they come.

const ENDS = ['>A3', '>Af', '>f13']
const CODE = 24

export class CollectedTags {
  private text = ''
  private found = new Set<string>()

  get list(): string[] {
    return [...this.found]
  }

  clear(): void {
    this.text = ''
    this.found = new Set()
  }

  /** Answers whether the sled told that it was cleared. */
  take(chunk: string): boolean {
    const piece = chunk.replace(/\r\n/g, '')
    if (!ENDS.includes(piece)) this.text += piece
    const records = () => this.text.split('>T').slice(1)
    if (piece === '>A3') {
      this.found = new Set(records().filter((record) => record.length > 20))
    } else if (piece.replace(/\s/g, '').replace('\0', '') === '>f13') {
      this.clear()
      return true
    } else if (piece.length === CODE + 2 && piece.startsWith('>T')) {
      this.found.add(piece.slice(2))
    } else {
      for (const record of records()) if (record.length === CODE) this.found.add(record)
    }
    return false
  }
}
