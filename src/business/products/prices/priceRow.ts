// A product in the grid: what it is, whose it is, and what stands in its fields.
import type { GridRow } from '#blocks/grid'
import type { DeptPrice } from '#business/products'
import { isCode, type Texts } from '#runtime'

export interface Priced {
  productName: string
  spec: string
  color: string
  priceList: DeptPrice[]
}

export interface PriceRow<T> extends GridRow {
  product: T
  /**
   * `offered` by the server to whoever has no such product yet; `added` by the user, or taken up from the offer, and
   * not stored yet.
   */
  origin: 'stored' | 'offered' | 'added'
}

export const textsOf = (fields: Record<string, unknown>): Texts =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, String(value ?? '')]))

/** The name of a department's field. */
export const fieldOf = ({ deptId }: Pick<DeptPrice, 'deptId'>): string => `dept${deptId}`

export const isDeptField = (name: string): boolean => /^dept\d/.test(name)

/** Under another price type the same numbers would mean something else. */
export const withoutPrices = (texts: Texts): Texts =>
  Object.fromEntries(Object.entries(texts).filter(([name]) => !isDeptField(name)))

export const priceOf = ({ priceList }: Priced, deptId: number): DeptPrice | undefined =>
  priceList?.find((price) => isCode(price.deptId, deptId))
