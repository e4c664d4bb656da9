// What has been paid of each purchase, what is still to come, and when.
import { isUnpaid } from '#business/payments'
import { type FacOrderInfo, type FacOrderPayPlan, isOpen } from '#business/supplyOrders'
import { addAmounts, dayIn, format } from '#runtime'

/** Paid at least in part, still to come, or late. */
type Look = 'paid' | 'open' | 'late'

export interface OrderPayments {
  order: FacOrderInfo
  first?: number
  monthly: number
  paid: number
  /** Still to come, also of what was paid in part. */
  open: number
  /** The day of the month on which instalments are due. */
  payDay: string
  /** By their month, as "yyyy-MM". */
  months: Record<string, { amount: number; look: Look }>
}

function monthsOf(plans: FacOrderPayPlan[], today: string): OrderPayments['months'] {
  const months: OrderPayments['months'] = {}
  const worst = (a: Look, b: Look = 'paid') =>
    (['late', 'open'] as const).find((look) => [a, b].includes(look)) ?? 'paid'
  for (const plan of plans) {
    const day = dayIn(plan.planDate)
    const month = day.slice(0, 7)
    const before = months[month]
    const look = isUnpaid(plan) && isOpen(plan) ? (day <= today ? 'late' : 'open') : 'paid'
    months[month] = {
      amount: addAmounts([before?.amount, plan.planAmount]),
      look: worst(look, before?.look),
    }
  }
  return months
}

function paymentsOf(order: FacOrderInfo, today: string): OrderPayments {
  const plans = order.facOrderPayPlanList ?? []
  const [first, second] = plans
  // What came in for a penalty takes nothing off other instalments.
  const rest = (plan: FacOrderPayPlan) =>
    isUnpaid(plan)
      ? plan.planAmount
      : Math.max(addAmounts([plan.planAmount, -(plan.realAmount || 0)]), 0)
  return {
    order,
    first: first && (first.planAmount ?? 0),
    monthly: second?.planAmount ?? 0,
    paid: addAmounts(plans.filter((plan) => !isUnpaid(plan)).map(({ realAmount }) => realAmount)),
    open: addAmounts(plans.filter(isOpen).map(rest)),
    payDay: second ? String(Number(String(second.planDate).slice(8, 10))) : '',
    months: monthsOf(plans, today),
  }
}

/** Buyers by their number, each with its orders in the order of the answer. */
export function byBuyer(orders: FacOrderInfo[], now: Date): { rows: OrderPayments[] }[] {
  const today = format(now, 'yyyy-MM-dd')
  const buyers = new Map<number, OrderPayments[]>()
  for (const order of orders) {
    const buyer = Number(order.cusComId)
    buyers.set(buyer, [...(buyers.get(buyer) ?? []), paymentsOf(order, today)])
  }
  return [...buyers].sort(([a], [b]) => a - b).map(([, rows]) => ({ rows }))
}
