// The days of a period as columns. What stands before and after them is up to the report:
//
//   reportTable({
//     columns: [
//       { title: t('common.thProduct'), pinned: 104, value: ({ name }) => name },
//       ...dayColumns({ first: 1, last: 31, rows, counts: ({ entries }) => byDay(entries), cell: withMark('∕') }),
//       { title: t('common.thTotalQty'), kind: 'count', matters: true, value: ({ total }) => total },
//     ],
//     bands: [{ rows }],
//   })
import type { ReportColumn } from '#blocks/report'
import { html, nothing } from '#kit'

/** What was counted on a day, and a second count that goes with it, like what came back. */
type DayCounts = [count: number, second: number]

export interface DayEntry {
  /** "yyyy-MM-dd", with or without a time. */
  date: string
  counts: DayCounts
}

/** By the day of the month; entries of one day are added up. */
export function byDay(entries: DayEntry[]): Map<number, DayCounts> {
  const days = new Map<number, DayCounts>()
  for (const { date, counts } of entries) {
    const day = Number(date.slice(8, 10))
    days.set(day, add(days.get(day), counts))
  }
  return days
}

const add = ([a, b]: DayCounts = [0, 0], [c, d]: DayCounts = [0, 0]): DayCounts => [a + c, b + d]

/** "10∕2", the second count in red; a count that isn't shown leaves its place empty. */
export const withMark =
  (mark: string, isShown: (count: number) => boolean = (count) => count !== 0) =>
  ([count, second]: DayCounts): unknown =>
    html`${isShown(count) ? count : nothing}${
      isShown(second) ? html`${mark}<span class="bad">${second}</span>` : nothing
    }`

interface DayColumnsOptions<Row> {
  /** Days of one month. */
  first: number
  last: number
  rows: Row[]
  counts: (row: Row) => Map<number, DayCounts>
  /** What stands in the cell of a day that has entries. */
  cell: (counts: DayCounts) => unknown
  /** What the foot says of a day, from what all rows have on it. */
  sum?: (counts: DayCounts) => unknown
}

export function dayColumns<Row>(options: DayColumnsOptions<Row>): ReportColumn<Row>[] {
  const { first, last, rows, counts, cell, sum } = options
  const known = new Map(rows.map((row) => [row, counts(row)]))
  const total = (day: number) =>
    rows.reduce<DayCounts>((all, row) => add(all, known.get(row)!.get(day)), [0, 0])
  return Array.from({ length: Math.max(last - first + 1, 0) }, (_, index) => {
    const day = first + index
    return {
      title: String(day),
      kind: 'count',
      sum: sum?.(total(day)),
      value(row) {
        const found = known.get(row)?.get(day)
        return found ? cell(found) : ''
      },
    }
  })
}
