// The linen that lies under the readers: all of them see the same pile.

type Watcher = () => void

export class Pile {
  codes: string[] = []
  private readonly watchers: Watcher[] = []

  onChange(watcher: Watcher): void {
    this.watchers.push(watcher)
  }

  lay(codes: string[]): void {
    this.codes = [...new Set([...this.codes, ...codes])]
    this.tell()
  }

  clear(): void {
    this.codes = []
    this.tell()
  }

  private tell(): void {
    for (const watcher of this.watchers) watcher()
  }
}
