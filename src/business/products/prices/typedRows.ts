// What is typed in the grid outlives its rows: it is laid over the products as the server has them by then.
import { isDeptField, type Priced, type PriceRow, typedIn } from './priceRow'

export interface TypedRow<T> extends Pick<PriceRow<T>, 'product' | 'addedTo'> {
  /** Only what was typed: anything else may have changed since. */
  values: Record<string, string>
  place: number
}

/** Rows that nobody typed into are left out, unless the user has added them. */
export const typedRows = <T>(rows: PriceRow<T>[]): TypedRow<T>[] =>
  rows
    .map((row, place) => ({
      product: row.addedTo ? row.product : { ...row.product, priceList: [] },
      values: typedIn(row),
      addedTo: row.addedTo,
      place,
    }))
    .filter(({ addedTo, values }) => addedTo || Object.keys(values).length)

/** Whether departments' prices are among what was typed, or came with a product that the user has added. */
export const hasPrices = <T extends Priced>(typed: TypedRow<T>[]): boolean =>
  typed.some(
    ({ product, values }) => product.priceList.length || Object.keys(values).some(isDeptField),
  )

/** For another price type, under which the same numbers would mean something else. */
export const withoutPrices = <T extends Priced>(row: TypedRow<T>): TypedRow<T> => ({
  ...row,
  product: { ...row.product, priceList: [] },
  values: Object.fromEntries(Object.entries(row.values).filter(([name]) => !isDeptField(name))),
})

interface Laying<T> {
  key: keyof T
  /** Whether a stored product can be what has become of one that had no key. */
  isSame: (stored: T, before: T, values: Record<string, string>) => boolean
  rowOf: (product: T) => PriceRow<T>
}

/** Gives the rows with what was typed, and the products that have gone with what was typed for them. */
export function layOver<T>(
  stored: PriceRow<T>[],
  typed: TypedRow<T>[],
  { key, isSame, rowOf }: Laying<T>,
): { rows: PriceRow<T>[]; gone: T[] } {
  const free = new Set(stored)
  const rows = [...stored]
  const gone: T[] = []
  for (const { product, values, addedTo, place } of typed) {
    const isIt = ({ product: now }: PriceRow<T>) =>
      product[key]
        ? now[key] === product[key]
        : !addedTo?.includes(now[key]) && isSame(now, product, values)
    const row = [...free].find(isIt)
    if (row) {
      free.delete(row)
      Object.assign(row.values, values)
    } else if (addedTo) {
      const added = rowOf(product)
      rows.splice(place, 0, { ...added, values: { ...added.values, ...values }, addedTo })
    } else gone.push(product)
  }
  return { rows, gone }
}
