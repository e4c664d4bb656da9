// What happens to payable orders: work is billed, and money moves.
import type { OrderDetail, OrderInfo, OrderPayLog, PayType } from '#business/payments'
import type { FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import { now } from './calendar'
import type { World } from './index'
import { cents } from './linen'
import type { WorkOrder } from './newWorkOrder'

const ofWorkOrder = 1

const isOpen = (order: OrderInfo) => order.orderState === 1 && order.payState !== 1

/** The open payable order that bills a work order. */
export const payableOf = (world: World, { orderId }: WorkOrder): OrderInfo | undefined =>
  world.payables.find(
    (each) =>
      isOpen(each) &&
      each.orderDetails.some(
        (line) => line.sourceType === ofWorkOrder && line.productId === orderId,
      ),
  )

/**
 * One payable order for these work orders of one washing company. A work order is billed once:
 * what billed some of them in another composition is cancelled, and can't be paid any more.
 */
export function billWorkOrders(world: World, workOrders: WorkOrder[], note = ''): OrderInfo {
  const [first] = workOrders as [WorkOrder]
  const ids = workOrders.map((each) => each.orderId).sort()
  for (const before of new Set(workOrders.map((each) => payableOf(world, each)))) {
    if (!before) continue
    const billed = before.orderDetails.map((line) => line.productId).sort()
    if (String(billed) === String(ids)) return Object.assign(before, { note })
    Object.assign(before, { orderState: 5, orderStateName: '已取消' })
  }
  const lines = workOrders.map((each): OrderDetail => {
    const productName = `${each.orderType === 0 ? '收货单' : '送货单'} ${each.orderDate.slice(0, 10)}`
    return {
      productId: each.orderId,
      productInfo: { productName },
      createTime: each.createTime,
      buyCount: 1,
      price: each.washingAmount,
      sourceType: ofWorkOrder,
    }
  })
  return newPayable(world, {
    title:
      workOrders.length === 1 ? lines[0]!.productInfo.productName : `${ids.length}张工单的洗涤费`,
    ...{ orderType: 1, orderTypeName: '工单支付' },
    ...{ comId: first.cusComId, comName: first.cusComName },
    ...{ receiveComId: first.comId, receiveComName: first.comName },
    note,
    orderDetails: lines,
  })
}

type Bill = Pick<OrderInfo, 'title' | 'orderType' | 'orderTypeName' | 'note' | 'orderDetails'> &
  Pick<OrderInfo, 'comId' | 'comName' | 'receiveComId' | 'receiveComName'>

function newPayable(world: World, bill: Bill, interestAmount = 0): OrderInfo {
  const time = now()
  return world.payables.add({
    ...bill,
    orderTime: time,
    orderAmount: cents(bill.orderDetails.reduce((sum, line) => sum + line.price, 0)),
    interestAmount,
    realPayAmount: 0,
    state: 1,
    stateName: '正常',
    orderState: 1,
    orderStateName: '待支付',
    payState: 0,
    payStateName: '未支付',
    payTime: '',
    payType: '',
    updateTime: time,
    orderPayLogs: [],
  })
}

const instalment = 7

/** What is still due of an instalment of a supply order. */
export function billPlan(world: World, order: FacOrderInfo, plan: FacOrderPayPlan): OrderInfo {
  const title = `供货订单${order.id}${plan.planNo ? `第${plan.planNo}期` : '首付'}`
  const known = world.payables.find((each) => isOpen(each) && each.title === title)
  if (known) return known
  const line: OrderDetail = {
    ...{ productId: order.id, productInfo: { productName: title }, createTime: now() },
    ...{ buyCount: 1, price: cents(plan.planAmount - plan.realAmount), sourceType: instalment },
  }
  const [comName, receiveComName] = [order.cusComId, order.comId].map(
    (id) => world.companies.get(id)!.comName,
  )
  const parties = { comId: order.cusComId, comName: comName!, receiveComId: order.comId }
  return newPayable(
    world,
    {
      ...{ ...parties, receiveComName: receiveComName!, title, note: '' },
      ...{ orderType: instalment, orderTypeName: '供货订单分期', orderDetails: [line] },
    },
    plan.overdueInterest,
  )
}

export const amountDue = ({ orderAmount, interestAmount, realPayAmount }: OrderInfo): number =>
  cents(orderAmount + interestAmount - realPayAmount)

/** Books a payment, and marks what was billed as paid. */
export function settle(world: World, order: OrderInfo, payType: PayType, nickname: string): void {
  const payTime = now()
  const payment: OrderPayLog = { payAmount: amountDue(order), payTime, payType, nickname }
  order.orderPayLogs.push(payment)
  Object.assign(order, {
    realPayAmount: cents(order.realPayAmount + payment.payAmount),
    orderState: 2,
    orderStateName: '已支付',
    payState: 1,
    payStateName: '已支付',
    payTime,
    payType,
    updateTime: payTime,
  })
  for (const line of order.orderDetails) {
    const workOrder = line.sourceType === ofWorkOrder && world.workOrders.get(line.productId)
    if (workOrder) workOrder.payState = 1
    const isSupply = line.sourceType === instalment
    const supplyOrder = isSupply ? world.supplyOrders.get(line.productId) : undefined
    // They are paid one after the other.
    const plan = supplyOrder?.facOrderPayPlanList?.find((each) => each.payState !== 2)
    if (plan) {
      const realAmount = cents(plan.planAmount + plan.overdueInterest)
      Object.assign(plan, { payState: 2, completeDate: payTime, realAmount })
    }
  }
}
