import type { ProductTemplate } from '#business/products'
import { t } from '#runtime'

/** A product that is ordered; `qty` is as typed. */
export interface OrderLine extends Pick<ProductTemplate, 'productName' | 'spec' | 'color'> {
  productId: ProductTemplate['sysProductId'] | 0
  qty: string
}

/** As the server takes the lines: all values of one name, then all of the next. */
export const columnsOf = (rows: Record<string, unknown>[]): object =>
  Object.fromEntries(Object.keys(rows[0] ?? {}).map((name) => [name, rows.map((row) => row[name])]))

/** An order needs products, and `check` says what is wrong with one; its number is told as people count. */
export function faultIn<Line>(
  lines: Line[],
  check: (line: Line, number: number) => string | false | undefined,
): string | undefined {
  if (!lines.length) return t('addFacOrder.msgNoProduct')
  for (const [index, line] of lines.entries()) {
    const fault = check(line, index + 1)
    if (fault) return fault
  }
  return undefined
}
