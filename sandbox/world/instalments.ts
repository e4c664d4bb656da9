// Instalments of supply orders are billed by payable orders, and paid with them.
import type { OrderDetail, OrderInfo, OrderPayLog, PayType } from '#business/payments'
import type { FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import { takeFromBalance } from './balances'
import { billCustomer, cancel, isOpen } from './billing'
import { now } from './calendar'
import { cents } from './money'
import { carriesOn, pay } from './paying'
import { type Person, termsOf } from './people'
import type { World } from './world'

/** Of payable orders, and of their lines. */
const instalment = 7

interface InstalmentLine extends OrderDetail {
  planId: number
}

/** An order that is paid in part from what the buyer has paid in advance; that part is taken with the rest. */
interface InstalmentBill extends OrderInfo {
  useBalance: number
}

/** An instalment with its order. */
export interface Owed {
  order: FacOrderInfo
  plan: FacOrderPayPlan
}

export const outstandingOf = (plan: FacOrderPayPlan): number =>
  cents(plan.planAmount + plan.overdueInterest - plan.realAmount)

const payTypeNames: Partial<Record<PayType, string>> = { MANUAL: '手工入账', BALANCE: '余额支付' }

interface Received extends Pick<OrderPayLog, 'payAmount' | 'payType' | 'nickname'> {
  note?: string
}

/** Money for an instalment has come, by whichever way. Once it is settled nothing more is asked for. */
export function payInstalment(
  order: FacOrderInfo,
  plan: FacOrderPayPlan,
  { payAmount, payType, nickname, note = '' }: Received,
  isSettled = false,
): void {
  const createTime = now()
  const payTypeName = payTypeNames[payType]
  plan.facOrderPayLogList = [
    ...(plan.facOrderPayLogList ?? []),
    {
      repayAmount: payAmount,
      createTime,
      nickname,
      note,
      payTypeName: payTypeName ?? '微信支付',
      ...(payTypeName ? {} : { returnState: 1, returnAmount: payAmount }),
    },
  ]
  plan.realAmount = cents(plan.realAmount + payAmount)
  plan.payState = isSettled || outstandingOf(plan) <= 0 ? 2 : 1
  plan.completeDate = createTime
  tally(order)
}

/** How far an order is paid follows from its instalments. */
function tally(order: FacOrderInfo): void {
  const plans = order.facOrderPayPlanList
  order.repayMonthCount = plans.filter(({ planNo, payState }) => planNo && payState === 2).length
  const isPaid = plans.every(({ payState, planAmount }) => payState === 2 || !planAmount)
  order.payState = isPaid ? 2 : 1
}

/** Something else has been paid from the balance since: the instalment has to be billed anew. */
export function lacksBalance(world: World, order: OrderInfo): boolean {
  const { useBalance = 0, receiveComId: comId, comId: cusComId } = order as InstalmentBill
  return useBalance > 0 && useBalance > (termsOf(world, { comId, cusComId })?.balanceAmount ?? 0)
}

const billed = (order: OrderInfo) =>
  order.orderDetails.map((line) => (line as InstalmentLine).planId).filter(Boolean)

/** What asks for money that has come another way can't be paid any more. */
export function cancelBills(world: World, plan: FacOrderPayPlan): void {
  for (const order of world.payables.where(isOpen))
    if (billed(order).includes(plan.id)) cancel(order)
}

const find = (world: World, { productId, planId }: InstalmentLine) => {
  const order = world.supplyOrders.get(productId)
  const plan = order?.facOrderPayPlanList.find(({ id }) => id === planId)
  return order && plan && { order, plan }
}

/**
 * The payable order over what is due of these instalments, of one seller and one buyer, less `useBalance`. Where the
 * balance covers all of it, it is paid already.
 */
export function billPlans(world: World, due: Owed[], buyer: Person, useBalance = 0): OrderInfo {
  const [{ order }] = due as [Owed]
  const lines = due.map(
    ({ order, plan }): InstalmentLine => ({
      productId: order.id,
      planId: plan.id,
      createTime: now(),
      buyCount: 1,
      productInfo: {
        productName: `供货订单${order.id}${plan.planNo ? `第${plan.planNo}期` : '首付'}`,
      },
      price: outstandingOf(plan),
      sourceType: instalment,
    }),
  )
  const total = cents(lines.reduce((sum, { price }) => sum + price, 0))
  const isCovered = useBalance >= total
  const ids = lines.map(({ planId }) => planId)
  for (const before of world.payables.where(isOpen)) {
    if (!billed(before).some((id) => ids.includes(id))) continue
    const isSame =
      String(billed(before)) === String(ids) && (before as InstalmentBill).useBalance === useBalance
    if (isSame && !isCovered) return before
    // An instalment is billed once.
    cancel(before)
  }
  const title =
    lines.length === 1 ? lines[0]!.productInfo.productName : `供货订单${lines.length}期账单`
  const bill = billCustomer(world, order.comId, order.cusComId, {
    title,
    orderType: instalment,
    orderDetails: lines,
  })
  const part = isCovered ? total : useBalance
  if (!isCovered) bill.orderAmount = cents(total - useBalance)
  Object.assign(bill, { useBalance: part })
  if (isCovered) pay(world, bill, { payType: 'BALANCE', nickname: buyer.nickname })
  return bill
}

carriesOn('instalments', (world, order, payment) => {
  const lines = order.orderDetails.filter(({ sourceType }) => sourceType === instalment)
  const due = lines.flatMap((line) => find(world, line as InstalmentLine) ?? [])
  if (!due.length) return
  const isPaid = order.payState === 1
  const { useBalance } = order as InstalmentBill
  const parties = { comId: order.receiveComId, cusComId: order.comId }
  if (isPaid && useBalance) takeFromBalance(world, parties, useBalance, order.title)
  const { nickname, payType, payAmount } = payment
  const sums: Received[] = [{ payAmount, payType, nickname }]
  if (isPaid && useBalance && payType !== 'BALANCE') {
    sums.unshift({ payAmount: useBalance, payType: 'BALANCE', nickname })
  }
  for (const sum of sums) {
    let rest = sum.payAmount
    for (const { order, plan } of due) {
      const amount = Math.min(rest, outstandingOf(plan))
      rest = cents(rest - amount)
      if (amount > 0) payInstalment(order, plan, { ...sum, payAmount: amount })
    }
  }
  // Less can be enough.
  for (const { order, plan } of isPaid ? due : []) {
    plan.payState = 2
    tally(order)
  }
})
