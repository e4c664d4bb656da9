import { type FacOrderInfo, type FacOrderPayPlan, isOpen } from '#business/supplyOrders'
import { addAmounts, format, getMonthBetween, isCode } from '#runtime'

export interface ReportMonth {
  amount: number
  /** Paid at least in part, or late; neither for what is still to come. */
  look?: 'paid' | 'late'
}

export interface ReportRow {
  order: FacOrderInfo
  first?: number
  monthly: number
  paid: number
  /** Still to come, also of what was paid in part. */
  open: number
  /** The day of the month on which instalments are due. */
  payDay: string
  /** By their month, as "yyyy-MM". */
  months: Record<string, ReportMonth>
}

/** Orders of one buyer. */
export interface ReportGroup {
  name: string
  rows: ReportRow[]
}

/** From January of this year to three years from now. */
export const reportMonths = (today: Date): string[] =>
  getMonthBetween(
    new Date(today.getFullYear(), 0),
    new Date(today.getFullYear(), today.getMonth() + 36),
  )

const isUnpaid = ({ payState }: FacOrderPayPlan) => isCode(payState, 0)

function monthsOf(plans: FacOrderPayPlan[], today: string): ReportRow['months'] {
  const months: ReportRow['months'] = {}
  for (const plan of plans) {
    const day = String(plan.planDate).slice(0, 10)
    const before = months[day.slice(0, 7)]
    const look = isUnpaid(plan) ? (day <= today ? 'late' : undefined) : 'paid'
    months[day.slice(0, 7)] = {
      amount: addAmounts([before?.amount, plan.planAmount]),
      look: before && before.look !== look ? 'late' : look,
    }
  }
  return months
}

function rowOf(order: FacOrderInfo, today: string): ReportRow {
  const plans = order.facOrderPayPlanList ?? []
  const [first, second] = plans
  const rest = (plan: FacOrderPayPlan) =>
    isUnpaid(plan)
      ? plan.planAmount
      : Math.max(addAmounts([plan.planAmount, -(plan.realAmount || 0)]), 0)
  return {
    order,
    first: first?.planAmount,
    monthly: second?.planAmount ?? 0,
    paid: addAmounts(plans.filter((plan) => !isUnpaid(plan)).map(({ realAmount }) => realAmount)),
    open: addAmounts(plans.filter(isOpen).map(rest)),
    payDay: second ? String(Number(String(second.planDate).slice(8, 10))) : '',
    months: monthsOf(plans, today),
  }
}

/** Buyers by their number, each with its orders in the order of the answer. */
export function reportOf(orders: FacOrderInfo[], now: Date): ReportGroup[] {
  const today = format(now, 'yyyy-MM-dd')
  const groups = new Map<number, ReportGroup>()
  for (const order of orders) {
    const buyer = Number(order.cusComId)
    const group = groups.get(buyer) ?? { name: order.cusComName, rows: [] }
    groups.set(buyer, group)
    group.rows.push(rowOf(order, today))
  }
  return [...groups].sort(([a], [b]) => a - b).map(([, group]) => group)
}
