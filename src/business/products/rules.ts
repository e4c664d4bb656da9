import type { DeptInfo } from '#business/staff'
import { isCode, toFixed } from '#runtime'
import type { PriceType } from './product'

/** Sales departments don't touch the linen. */
export const earnsByPiece = ({ deptType }: DeptInfo): boolean => !isCode(deptType, 2)

/** The share of the washing price that goes to the departments, in percent; `prices` are what each of them gets. */
export function staffCost(washingPrice: unknown, prices: unknown[], type: PriceType): string {
  const sum = prices.reduce<number>((total, price) => total + (Number(price) || 0), 0)
  const whole = Number(washingPrice)
  const share = type === 1 ? sum : whole > 0 ? (sum / whole) * 100 : 0
  return `${toFixed(share, 1)}%`
}
