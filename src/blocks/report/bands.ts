import type { Band } from './reportTable'

/** Rows that have something in common stand together, in the order in which it first turns up. */
export function bandsBy<Row>(
  rows: Row[],
  common: (row: Row) => unknown,
  title: (row: Row) => unknown,
): Band<Row>[] {
  const bands = new Map<string, Band<Row>>()
  for (const row of rows) {
    const key = JSON.stringify(common(row))
    const band = bands.get(key)
    if (band) band.rows.push(row)
    else bands.set(key, { title: title(row), rows: [row] })
  }
  return [...bands.values()]
}
