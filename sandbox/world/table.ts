// The records of the sample world, a table for each kind.

export class Table<Row extends object, Key extends keyof Row = keyof Row> {
  private readonly byId = new Map<string, Row>()

  /** Each table counts from a start of its own, so that mixed-up ids find nothing. */
  constructor(
    readonly key: Key,
    private nextId = 1,
  ) {}

  get rows(): Row[] {
    return [...this.byId.values()]
  }

  /** By its id as a number or as digits, the way ids arrive in requests. */
  get(id: unknown): Row | undefined {
    return this.byId.get(String(id))
  }

  find(test: (row: Row) => boolean): Row | undefined {
    for (const row of this.byId.values()) if (test(row)) return row
    return undefined
  }

  where(test: (row: Row) => boolean): Row[] {
    const found: Row[] = []
    for (const row of this.byId.values()) if (test(row)) found.push(row)
    return found
  }

  /** Stores a new record under the next free id. */
  add(row: Row extends unknown ? Omit<Row, Key> : never): Row {
    return this.put({ ...row, [this.key]: this.nextId++ } as unknown as Row)
  }

  /** Most records are never removed but get the state 3. */
  remove(id: unknown) {
    this.byId.delete(String(id))
  }

  /** Stores a record that brings its own id. */
  put(row: Row): Row {
    this.byId.set(String(row[this.key]), row)
    return row
  }
}

/** Of the same time the one that was added last comes first. */
export const newestFirst = <Row extends { createTime: string }>(rows: Row[]): Row[] =>
  rows.toReversed().sort((a, b) => b.createTime.localeCompare(a.createTime))

/** Groups records by what they have in common, in the order in which it first turns up. */
export function groupBy<Row, Key>(rows: Row[], keyOf: (row: Row) => Key): Map<Key, Row[]> {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) {
    const key = keyOf(row)
    const group = groups.get(key)
    if (group) group.push(row)
    else groups.set(key, [row])
  }
  return groups
}
