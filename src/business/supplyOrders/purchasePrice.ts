// What a purchase costs, and when it has to be paid. The server works it out again; buyers see it before they order.
import { format } from '#runtime'
import type { MonthCount } from './supplyOrder'

/** A chip sewn into a piece of linen. */
export const CHIP_PRICE = 1.3

/** Interest for the whole term, in hundredths of a percent. */
const interest: Record<MonthCount, number> = { 0: 0, 6: 500, 12: 1000, 24: 1979, 36: 2929 }

interface PurchaseTerms {
  useChip: boolean
  monthCount: MonthCount
  /** The credit that the buyer has left, and the percentage of an order that it may pay. */
  creditBalance: number
  creditUseRate: number
}

interface Instalment {
  planNo: number
  planDate: string
  planAmount: number
}

export interface PurchasePrice {
  totalQty: number
  chipAmount: number
  productAmount: number
  /** With the interest. */
  totalAmount: number
  firstAmount: number
  /** What is paid by instalments, with the interest. */
  creditAmount: number
  instalments: Instalment[]
  /** What a piece costs with its chip, for the price of the piece alone. */
  unitPrice: (price: number) => number
  /** The same with its part of the interest. */
  realPrice: (price: number) => number
}

const cents = (amount: unknown): number => Math.round((Number(amount) || 0) * 100)

export function purchasePrice(
  lines: { price: number; qty: string | number }[],
  { useChip, monthCount, creditBalance, creditUseRate }: PurchaseTerms,
  today = new Date(),
): PurchasePrice {
  const chip = useChip ? cents(CHIP_PRICE) : 0
  const counts = lines.map(({ qty }) => (/^\d+$/.test(String(qty).trim()) ? Number(qty) : 0))
  const totalQty = counts.reduce((sum, count) => sum + count, 0)
  const productCents = lines.reduce((sum, { price }, i) => sum + cents(price) * counts[i]!, 0)
  const plain = productCents + chip * totalQty
  const lent = monthCount
    ? Math.min(Math.round((plain * creditUseRate) / 100), cents(creditBalance))
    : 0
  const credit = Math.round((lent * (10_000 + interest[monthCount])) / 10_000)
  const total = plain - lent + credit
  const unitPrice = (price: number) => (cents(price) + chip) / 100
  return {
    totalQty,
    chipAmount: (chip * totalQty) / 100,
    productAmount: productCents / 100,
    totalAmount: total / 100,
    firstAmount: (plain - lent) / 100,
    creditAmount: credit / 100,
    instalments: instalments(credit / 100, monthCount, today),
    unitPrice,
    realPrice: (price) => (plain ? (unitPrice(price) * total) / plain : unitPrice(price)),
  }
}

/** Equal ones, but for the last: it takes what the cents of the others leave over. */
export function instalments(
  creditAmount: number,
  monthCount: MonthCount,
  today = new Date(),
): Instalment[] {
  let left = cents(creditAmount)
  if (!left) return []
  const usual = Math.round(left / monthCount)
  return Array.from({ length: monthCount }, (_, index) => {
    const planNo = index + 1
    const amount = planNo === monthCount ? left : Math.min(usual, left)
    left -= amount
    return { planNo, planDate: dueDate(planNo, today), planAmount: amount / 100 }
  })
}

/** The day after today's in a later month, or that month's last. */
function dueDate(months: number, today: Date): string {
  const [year, month] = [today.getFullYear(), today.getMonth() + months]
  const lastDay = new Date(year, month + 1, 0).getDate()
  return format(new Date(year, month, Math.min(today.getDate() + 1, lastDay)), 'yyyy-MM-dd')
}
