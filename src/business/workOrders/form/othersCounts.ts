// Counts that somebody else has corrected while the same order is corrected here.
import { fact } from '#runtime'
import { type CountRow, isSameKind } from './countTable'

const textOf = (row?: CountRow): string =>
  [row?.getCount, row?.backCount].map((count) => Number(count) || 0).join(' / ')

interface Order {
  before: CountRow[]
  /** What went out from here without an answer, and may be stored. */
  sent: CountRow[]
  now: CountRow[]
}

/**
 * Rows that nobody has touched here take over what has become of them between `before` and `now`; the others stay as
 * typed. Answers in words what was changed.
 */
export function takeOverCounts(rows: CountRow[], { before, sent, now }: Order): string[] {
  const news: string[] = []
  const isIn = (list: CountRow[], row: CountRow) => list.some((each) => isSameKind(row, each))
  for (const kind of [...now, ...before.filter((row) => !isIn(now, row))]) {
    const [was, is, here] = [before, now, rows].map((list) =>
      list.find((row) => isSameKind(kind, row)),
    )
    if (textOf(is) === textOf(was) || textOf(is) === textOf(here)) continue
    if (sent.some((row) => isSameKind(kind, row) && textOf(is) === textOf(row))) continue
    news.push(fact(kind.productName, textOf(is).replace(/ \/ 0$/, '')))
    if (textOf(here) !== textOf(was)) continue
    const { getCount = '', backCount = '' } = is ?? {}
    if (here) Object.assign(here, { getCount, backCount })
    else rows.push(kind)
  }
  return news
}
