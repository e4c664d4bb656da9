// Orders between companies, as the server makes them out: what they come to, and what is due when.
import type { FacOrderDetail, FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import { now } from './calendar'
import type { World } from './world'

/**
 * Makes out purchases and rentals with their payment plans. `addPurchase` and `addRental` work out
 * in whole cents what is due and when, `plan` turns each due into a row in currency units, and
 * `add` fills in the customer's contact data, stores the order and numbers the rows. A purchase on
 * credit also lowers the buyer's credit balance.
 */
type Parties = Pick<FacOrderInfo, 'comId' | 'cusComId'>

interface Due {
  planDate: string
  /** In cents. */
  amount: number
  /**
   * Already contained in `amount`, and in cents as well.
   */
  interest?: number
}

/**
 * Rounding is needed because 19.99 * 100 gives slightly less than 1999 in floating point.
 */
const inCents = (amount: number) => Math.round(amount * 100)

/**
 * Used as a callback of `map`, so the index becomes `planNo`: the first due has 0, instalments
 * follow from 1. Both ids stay 0 until `add` knows the order.
 */
const plan = ({ planDate, amount, interest = 0 }: Due, planNo: number): FacOrderPayPlan => ({
  id: 0,
  orderId: 0,
  planNo,
  planDate,
  planAmount: amount / 100,
  interest: interest / 100,
  overdueInterest: 0,
  realAmount: 0,
  payState: 0,
})

/**
 * `given` replaces the defaults, even the summed quantities, but not the lines, which come after
 * it. The customer must exist.
 */
function add(
  world: World,
  parties: Parties,
  lines: FacOrderDetail[],
  given: Partial<FacOrderInfo>,
): FacOrderInfo {
  const customer = world.companies.get(parties.cusComId)!
  const { linkName, tel: linkTel, address: linkAddress } = customer
  const order = world.supplyOrders.add({
    ...parties,
    cusComName: customer.comName,
    linkName,
    linkTel,
    linkAddress,
    orderType: 0,
    useChip: 0,
    monthCount: 0,
    repayMonthCount: 0,
    note: '',
    totalAmount: 0,
    creditAmount: 0,
    payState: 0,
    orderState: 0,
    state: 1,
    totalQty: lines.reduce((sum, { qty }) => sum + qty, 0),
    outedQty: lines.reduce((sum, { outedQty }) => sum + outedQty, 0),
    createTime: now(),
    facOrderPayPlanList: [],
    ...given,
    facOrderDetailList: lines,
  })
  // Row ids derive from the order's id, which exists only after storing: plan 3 of order 12 gets
  // 1203. An id that was given is kept.
  for (const each of order.facOrderPayPlanList) {
    each.id ||= order.id * 100 + each.planNo
    each.orderId = order.id
  }
  return order
}

const sumOf = (lines: FacOrderDetail[]) =>
  lines.reduce((sum, { price, qty }) => sum + inCents(price) * qty, 0)

/**
 * Interest for the whole term by number of months, not per year; other terms cost nothing.
 */
const rates: Record<number, number> = { 6: 0.05, 12: 0.1, 24: 0.1979, 36: 0.2929 }

/** The same day of a later month and one more, as far as that month has it. */
function dayIn(months: number, since: string): string {
  const [year = 0, month = 0, day = 0] = since.slice(0, 10).split('-').map(Number)
  // Day 0 is the last day of the month before, and `month` counts from 1, so this is the end of
  // the target month. From 2024-01-31 one month on, day 32 is cut to 2024-02-29.
  const last = new Date(Date.UTC(year, month + months, 0))
  last.setUTCDate(Math.min(day + 1, last.getUTCDate()))
  return last.toISOString().slice(0, 10)
}

/** Part of it can be paid by instalments, as far as the buyer's credit goes. */
export function addPurchase(
  world: World,
  parties: Parties,
  lines: FacOrderDetail[],
  given: Partial<FacOrderInfo> = {},
): FacOrderInfo {
  const { monthCount = 0, createTime = now() } = given
  const buyer = world.companies.get(parties.cusComId)!
  const { creditBalance = 0, creditUseRate = 0 } = buyer
  const sum = sumOf(lines)
  // With a sum of 1000.00, a rate of 50 and a balance of 300.00, 300.00 is lent; over 12 months
  // 30.00 of interest joins it. The balance falls by the 300.00 alone.
  const lent = monthCount
    ? Math.min(Math.round((sum * creditUseRate) / 100), inCents(creditBalance))
    : 0
  const interest = Math.round(lent * (rates[monthCount] ?? 0))
  const credit = lent + interest
  if (lent) buyer.creditBalance = (inCents(creditBalance) - lent) / 100
  const usual = (all: number) => Math.round(all / monthCount)
  // The last month takes what rounding leaves, so the parts add up exactly: 10000 cents over 6
  // months are five times 1667 and then 1665.
  const part = (all: number, month: number) =>
    month < monthCount ? usual(all) : all - usual(all) * (monthCount - 1)
  const months = Array.from({ length: lent ? monthCount : 0 }, (_, index) => index + 1)
  // What isn't lent is due on the day of the order. Together with the instalments this makes the
  // sum plus interest, the same as `totalAmount`.
  const due: Due[] = [
    { planDate: createTime.slice(0, 10), amount: sum - lent },
    ...months.map((month) => ({
      planDate: dayIn(month, createTime),
      amount: part(credit, month),
      interest: part(interest, month),
    })),
  ]
  return add(world, parties, lines, {
    totalAmount: (sum + interest) / 100,
    creditAmount: credit / 100,
    facOrderPayPlanList: due.map(plan),
    ...given,
  })
}

/** What is paid in advance for the washing is due at once. */
export function addRental(
  world: World,
  parties: Parties,
  lines: FacOrderDetail[],
  given: Partial<FacOrderInfo> = {},
): FacOrderInfo {
  // `creditAmount` is in currency units here and reaches the order itself through `given`. Without
  // it the plan is empty.
  const { creditAmount = 0, createTime = now() } = given
  const due = creditAmount
    ? [{ planDate: createTime.slice(0, 10), amount: inCents(creditAmount) }]
    : []
  return add(world, parties, lines, {
    orderType: 1,
    totalAmount: sumOf(lines) / 100,
    facOrderPayPlanList: due.map(plan),
    ...given,
  })
}
