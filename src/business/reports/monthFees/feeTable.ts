// What was washed in this month, a row for each kind of linen and a column for each day.
import type { Report } from '#blocks/report'
import type { CusRef } from '#business/companies'
import { type FeeRow, feeColumns, feeRow } from '#business/statements/fees'
import { addAmounts, fact, isCode, money, t } from '#runtime'

/** One kind of linen, as it was counted in this month. */
export interface FeeEntry {
  product?: { productName: string; washingPrice?: number; price?: number; sort?: number }
  sourceType?: unknown
  countList?: { orderDate: string; cnt: number; backCnt?: number }[]
}

interface FeeLook {
  /** Stands before what came back to be washed again. */
  mark: string
  price: (entry: FeeEntry) => unknown
  isShown?: (count: number) => boolean
  /**
   * Only counts, of everything and in the order of the answer: no types, and nothing of what came back. Amounts are worked
   * out from whole prices.
   */
  isPlain?: boolean
}

const sortOf = ({ product }: FeeEntry) => Number(product?.sort) || 0

/** `today` says which month has how many days. */
export function feeTable(
  entries: FeeEntry[],
  terms: Partial<CusRef> | undefined,
  { mark, price, isShown, isPlain }: FeeLook,
  today = new Date(),
): Report<FeeRow<FeeEntry>> {
  const isLessRewash = !isPlain && isCode(terms?.billWorkOrderType, 1)
  const rows = entries
    .filter(({ countList }) => isPlain || countList?.length)
    .sort((a, b) => (isPlain ? 0 : sortOf(a) - sortOf(b)))
    .map((entry) => {
      const counted = (entry.countList ?? []).map(({ orderDate, cnt, backCnt }) => ({
        date: String(orderDate),
        counts: [Number(cnt) || 0, (!isPlain && Number(backCnt)) || 0] as [number, number],
      }))
      return feeRow(entry, {
        entries: counted,
        price: price(entry),
        isLessRewash,
        isExact: isPlain,
      })
    })
  return {
    columns: feeColumns({
      rows,
      first: 1,
      last: new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate(),
      product: ({ product }) => product?.productName ?? '',
      type: isPlain
        ? undefined
        : { title: t('customerReport.thType'), value: ({ sourceType }) => sourceType ?? '' },
      mark,
      isShown,
    }),
    bands: [{ rows }],
    closing: fact(
      t('customerReport.lblTotalAmount'),
      money(addAmounts(rows.map(({ amount }) => amount))),
    ),
  }
}
