// Payable orders come into being: whatever a company owes another is billed by one.
import type { OrderDetail, OrderInfo } from '#business/payments'
import { now } from './calendar'
import { cents } from './money'
import type { WorkOrder } from './newWorkOrder'
import { carriesOn } from './paying'
import type { World } from './world'

const ofWorkOrder = 1

export const isOpen = (order: OrderInfo) => order.orderState === 1 && order.payState !== 1

export const cancel = (order: OrderInfo) =>
  Object.assign(order, { orderState: 5, orderStateName: '已取消' })

/** The open payable order that bills a work order. */
export const payableOf = (world: World, { orderId }: WorkOrder): OrderInfo | undefined =>
  world.payables.find(
    (each) =>
      isOpen(each) &&
      each.orderDetails.some(
        (line) => line.sourceType === ofWorkOrder && line.productId === orderId,
      ),
  )

/** Once a work order costs something else, or nothing more, what billed it before can't be paid any more. */
export function dropOldBill(world: World, workOrder: WorkOrder): void {
  const bill = payableOf(world, workOrder)
  const line = bill?.orderDetails.find(({ productId }) => productId === workOrder.orderId)
  const isDue = workOrder.state === 1 && line?.price === workOrder.washingAmount
  if (bill?.payState === 0 && !isDue) cancel(bill)
}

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
    cancel(before)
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
    orderType: 1,
    orderTypeName: '工单支付',
    comId: first.cusComId,
    comName: first.cusComName,
    receiveComId: first.comId,
    receiveComName: first.comName,
    note,
    orderDetails: lines,
  })
}

type Bill = Pick<OrderInfo, 'title' | 'orderType' | 'orderTypeName' | 'note' | 'orderDetails'> &
  Pick<OrderInfo, 'comId' | 'comName' | 'receiveComId' | 'receiveComName'>

/** One that awaits payment. */
function newPayable(world: World, bill: Bill): OrderInfo {
  const time = now()
  return world.payables.add({
    ...bill,
    orderTime: time,
    orderAmount: cents(bill.orderDetails.reduce((sum, line) => sum + line.price, 0)),
    interestAmount: 0,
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
    shareFlag: 0,
    shareState: 0,
    shareAmount: 0,
    invoiceState: 0,
    invoiceStateName: '未开票',
    orderPayLogs: [],
  })
}

const typeNames: Record<number, string> = {
  4: '月账单',
  5: '折旧费',
  7: '供货订单分期',
  9: '余额充值',
  10: '布草样品',
}

/** What a company (`comId`) asks of its customer. */
export const billCustomer = (
  world: World,
  comId: number,
  cusComId: number,
  bill: Pick<Bill, 'title' | 'orderType' | 'orderDetails'> & Partial<Bill>,
): OrderInfo =>
  newPayable(world, {
    orderTypeName: typeNames[bill.orderType] ?? '',
    note: '',
    comId: cusComId,
    comName: world.companies.get(cusComId)!.comName,
    receiveComId: comId,
    receiveComName: world.companies.get(comId)!.comName,
    ...bill,
  })

carriesOn('workOrders', (world, order) => {
  if (order.payState !== 1) return
  for (const line of order.orderDetails) {
    const workOrder = line.sourceType === ofWorkOrder && world.workOrders.get(line.productId)
    if (workOrder) workOrder.payState = 1
  }
})
