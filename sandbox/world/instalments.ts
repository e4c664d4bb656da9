// Instalments of supply orders are billed by payable orders, and paid with them.
import type { OrderDetail, OrderInfo } from '#business/payments'
import type { FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import { takeFromBalance } from './balances'
import { cancel, isOpen, newPayable } from './billing'
import { now } from './calendar'
import { cents } from './linen'
import { carriesOn, pay } from './paying'
import type { Person } from './people'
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

export const outstandingOf = (plan: FacOrderPayPlan): number =>
  cents(plan.planAmount + plan.overdueInterest - plan.realAmount)

/** Money for an instalment has come, by whichever way. */
export function payInstalment(
  order: FacOrderInfo,
  plan: FacOrderPayPlan,
  amount: number,
  isSettled = false,
): void {
  plan.realAmount = cents(plan.realAmount + amount)
  plan.payState = isSettled || outstandingOf(plan) <= 0 ? 2 : 1
  plan.completeDate = now()
  const plans = order.facOrderPayPlanList
  order.repayMonthCount = plans.filter(({ planNo, payState }) => planNo && payState === 2).length
  const isPaid = plans.every(({ payState, planAmount }) => payState === 2 || !planAmount)
  order.payState = isPaid ? 2 : 1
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
export function billPlans(
  world: World,
  due: { order: FacOrderInfo; plan: FacOrderPayPlan }[],
  buyer: Person,
  useBalance = 0,
): OrderInfo {
  const [{ order }] = due as [(typeof due)[0]]
  const lines = due.map(
    ({ order, plan }): InstalmentLine => ({
      ...{ productId: order.id, planId: plan.id, createTime: now(), buyCount: 1 },
      productInfo: {
        productName: `供货订单${order.id}${plan.planNo ? `第${plan.planNo}期` : '首付'}`,
      },
      ...{ price: outstandingOf(plan), sourceType: instalment },
    }),
  )
  const total = cents(lines.reduce((sum, { price }) => sum + price, 0))
  const isCovered = useBalance >= total
  const ids = lines.map(({ planId }) => planId)
  const billed = (each: OrderInfo) =>
    each.orderDetails.map((line) => (line as InstalmentLine).planId).filter(Boolean)
  for (const before of world.payables.where(isOpen)) {
    if (!billed(before).some((id) => ids.includes(id))) continue
    const isSame =
      String(billed(before)) === String(ids) && (before as InstalmentBill).useBalance === useBalance
    if (isSame && !isCovered) return before
    // An instalment is billed once.
    cancel(before)
  }
  const nameOf = (comId: number) => world.companies.get(comId)!.comName
  const bill = newPayable(world, {
    title: lines.length === 1 ? lines[0]!.productInfo.productName : `供货订单${lines.length}期账单`,
    ...{ orderType: instalment, orderTypeName: '供货订单分期', note: '', orderDetails: lines },
    ...{ comId: order.cusComId, comName: nameOf(order.cusComId) },
    ...{ receiveComId: order.comId, receiveComName: nameOf(order.comId) },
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
  let rest = payment.payAmount + (isPaid && payment.payType !== 'BALANCE' ? useBalance : 0)
  for (const { order, plan } of due) {
    const amount = Math.min(rest, outstandingOf(plan))
    rest = cents(rest - amount)
    if (amount > 0 || isPaid) payInstalment(order, plan, amount, isPaid)
  }
})
