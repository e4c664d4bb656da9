// What is typed in the grid outlives its rows: it is laid over the products as the server has them by then.
import { enter, renew, type Texts, valuesOf } from '#runtime'
import { isDeptField, type Priced, type PriceRow } from './priceRow'

export interface TypedRow<T> extends PriceRow<T> {
  place: number
}

/** Rows that nobody typed into are left out, unless they are the user's own. */
export const typedRows = <T>(rows: PriceRow<T>[]): TypedRow<T>[] =>
  rows
    .map((row, place) => ({
      ...row,
      product: row.origin === 'added' ? row.product : { ...row.product, priceList: [] },
      place,
    }))
    .filter(({ origin, edit }) => origin === 'added' || Object.keys(edit.typed).length)

/** Whether departments' prices are among what was typed, or came with a product that the user has added. */
export const hasPrices = <T extends Priced>(typed: TypedRow<T>[]): boolean =>
  typed.some(
    ({ product, edit }) =>
      product.priceList.length || Object.keys(edit.typed).some((name) => isDeptField(name)),
  )

interface Telling<T> {
  key: keyof T
  /** The keys of the products that were there when it was typed: what was new then is none of them. */
  known: unknown[]
  /** Whether a stored product can be what has become of one that had no key. */
  isSame: (stored: T, before: T, values: Texts) => boolean
}

/** Tells what has become of a row among the products as they are now. */
export const isNow =
  <T>({ product, edit }: PriceRow<T>, { key, known, isSame }: Telling<T>) =>
  (stored: T): boolean =>
    product[key]
      ? stored[key] === product[key]
      : !known.includes(stored[key]) && isSame(stored, product, valuesOf(edit))

interface Laying<T> extends Telling<T> {
  rowOf: (product: T) => PriceRow<T>
}

/** Lays what was typed over the products as they are now. Of a price that others have changed as well, the typed one stays. */
export function layOver<T>(
  now: PriceRow<T>[],
  typed: TypedRow<T>[],
  { rowOf, ...telling }: Laying<T>,
): PriceRow<T>[] {
  const free = new Set(now)
  const rows = [...now]
  for (const before of typed) {
    const { product, edit, origin, place } = before
    const isIt = isNow(before, telling)
    const row = [...free].find((each) => isIt(each.product))
    if (row) {
      free.delete(row)
      row.edit = renew(edit, row.edit.stored)
    } else if (origin === 'added') {
      const added = rowOf(product)
      rows.splice(place, 0, { ...added, origin, edit: enter(added.edit, edit.typed) })
    }
  }
  return rows
}
