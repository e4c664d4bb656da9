import { byDay, type DayEntry, dayColumns, withMark } from '#blocks/dayGrid'
import type { ReportColumn } from '#blocks/report'
import { t, toFixed } from '#runtime'

export interface FeeRow<Line> {
  line: Line
  days: ReturnType<typeof byDay>
  pieces: number
  /** As it is shown. */
  price: string
  amount: number
}

interface Counted {
  entries: DayEntry[]
  price: unknown
  /** Deliveries are billed: what came back to be washed again is taken off. */
  isLessRewash: boolean
  /** The amount is worked out from the price itself, and not from what is shown of it. */
  isExact?: boolean | undefined
}

export function feeRow<Line>(
  line: Line,
  { entries, price, isLessRewash, isExact }: Counted,
): FeeRow<Line> {
  const pieces = entries.reduce(
    (sum, { counts: [count, back] }) => sum + count - (isLessRewash ? back : 0),
    0,
  )
  const shown = Number(price) ? toFixed(Number(price), 2) : '0'
  const amount = Number(toFixed(pieces * (Number(isExact ? price : shown) || 0), 2))
  return { line, days: byDay(entries), pieces, price: shown, amount }
}

interface FeeColumnsOptions<Line> {
  rows: FeeRow<Line>[]
  /** Days of one month. */
  first: number
  last: number
  product: (line: Line) => unknown
  /** Without it there is no column for the type. */
  type?: { title: string; value: (line: Line) => unknown }
  /** Stands before what came back to be washed again. */
  mark: string
  isShown?: (count: number) => boolean
}

export function feeColumns<Line>(options: FeeColumnsOptions<Line>): ReportColumn<FeeRow<Line>>[] {
  const { rows, first, last, product, type, mark, isShown } = options
  return [
    { title: t('common.thProduct'), pinned: 104, value: ({ line }) => product(line) },
    ...(type ? [{ title: type.title, value: ({ line }: FeeRow<Line>) => type.value(line) }] : []),
    ...dayColumns({
      first,
      last,
      rows,
      counts: ({ days }) => days,
      cell: withMark(mark, isShown),
    }),
    {
      title: t('common.thTotalQty'),
      kind: 'count',
      matters: true,
      value: ({ pieces }) => pieces,
    },
    { title: t('common.thPrice'), kind: 'count', matters: true, value: ({ price }) => price },
    {
      title: t('common.thRowSum'),
      kind: 'amount',
      matters: true,
      value: ({ amount }) => amount,
    },
  ]
}
