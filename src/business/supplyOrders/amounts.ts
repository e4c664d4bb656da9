// What an order consists of, what is still to be paid for an instalment, and when it can be.
import { addAmounts, format, isCode } from '#runtime'
import { CHIP_PRICE } from './purchasePrice'
import { type FacOrderInfo, type FacOrderPayPlan, FacPayState } from './supplyOrder'

/** Of a purchase: what is paid first, and how chips and linen share its total. */
export function amountsOf({
  totalAmount,
  creditAmount,
  useChip,
  totalQty,
}: Pick<FacOrderInfo, 'totalAmount' | 'creditAmount' | 'useChip' | 'totalQty'>) {
  const chipAmount = isCode(useChip, 1) ? addAmounts([Number(totalQty) * CHIP_PRICE]) : 0
  return {
    firstAmount: addAmounts([totalAmount, -creditAmount]),
    chipAmount,
    productAmount: addAmounts([totalAmount, -chipAmount]),
  }
}

type Owed = Pick<FacOrderPayPlan, 'planAmount' | 'overdueInterest'>

/** With the penalty for paying late. */
export const amountDue = ({ planAmount, overdueInterest }: Owed): number =>
  addAmounts([planAmount, overdueInterest])

/** What is left of it after the payments that have come in. */
export const amountOpen = (plan: Owed & Pick<FacOrderPayPlan, 'realAmount'>): number =>
  addAmounts([amountDue(plan), -(Number(plan.realAmount) || 0)])

/** Money is still waited for. Where all is on credit, none is in the first payment, which the server calls unpaid. */
export const isOpen = (plan: FacOrderPayPlan): boolean =>
  !isCode(plan.payState, FacPayState.Paid) && amountOpen(plan) > 0

/** Later instalments wait for their month, unless they are the next one or have been begun. */
export function isDue(
  plan: FacOrderPayPlan,
  { repayMonthCount, facOrderPayPlanList }: FacOrderInfo,
  today = new Date(),
): boolean {
  if (!isOpen(plan)) return false
  const isNext = repayMonthCount !== undefined && isCode(plan.planNo, Number(repayMonthCount))
  const hasCome = String(plan.planDate).slice(0, 7) <= format(today, 'yyyy-MM')
  const isBegun = isCode(plan.payState, FacPayState.Partly)
  return isNext || hasCome || isBegun || plan === facOrderPayPlanList?.[0]
}
