// A product in the grid: what it is, and what stands in its fields.
import type { GridRow } from '#blocks/grid'
import type { DeptPrice } from '#business/products'
import { isCode } from '#runtime'

export interface Priced {
  productName: string
  spec: string
  color: string
  priceList: DeptPrice[]
}

export interface PriceRow<T> extends GridRow {
  product: T
  /** What its fields held before anybody typed. */
  begun: Record<string, string>
  /** The user has put it there and it isn't stored yet: the keys of the products that were there before it. */
  addedTo?: unknown[]
}

export const asText = (value: unknown): string => String(value ?? '')

export function newRow<T>(product: T, fields: Record<string, unknown>): PriceRow<T> {
  const texts = Object.entries(fields).map(([name, value]) => [name, asText(value)])
  const begun = Object.fromEntries(texts)
  return { product, begun, values: { ...begun } }
}

/** The fields that were typed into. */
export const typedIn = ({ values, begun }: Pick<PriceRow<unknown>, 'values' | 'begun'>) =>
  Object.fromEntries(Object.entries(values).filter(([name, value]) => value !== begun[name]))

/** The name of a department's field. */
export const fieldOf = ({ deptId }: Pick<DeptPrice, 'deptId'>): string => `dept${deptId}`

export const isDeptField = (name: string): boolean => /^dept\d/.test(name)

export const priceOf = ({ priceList }: Priced, deptId: number): DeptPrice | undefined =>
  priceList?.find((price) => isCode(price.deptId, deptId))
