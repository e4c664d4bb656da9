// /washing/workOutOrderInfo/…: dispatch orders, and the deliveries that they become.
import type { WorkOutOrderInfo, WorkRepairOrderInfo } from '#business/dispatch'
import { deleteOrder, mergeOrders, type OutOrder } from '../world/dispatching'
import { send } from '../world/sending'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'

/** The company's orders that a list asks for, the newest first. */
export function askedPackOrders<Order extends WorkOutOrderInfo | WorkRepairOrderInfo>(
  { params, staff }: Request,
  orders: Order[],
): Order[] {
  const [from, to] = [params.text('startDate'), params.text('endDate')]
  // A filter that is missing from the request lets all orders through.
  const is = (name: string, value: number) => !params.has(name) || params.number(name) === value
  // The filter makes a new array, and reverse turns only that one. Reversing the rows directly
  // would change the order of the stored table.
  return orders
    .filter(
      (order) =>
        order.comId === staff.comId &&
        order.state === 1 &&
        is('outState', order.outState) &&
        is('cusComId', order.cusComId) &&
        is('createUser', order.createUser) &&
        (!from || order.createTime.slice(0, 10) >= from) &&
        (!to || order.createTime.slice(0, 10) <= to),
    )
    .reverse()
}

/** Those that still wait for a driver; or why that isn't so. */
function waiting({ staff, world }: Request, ids: string[]): OutOrder[] | Answer {
  // Repeated ids are dropped, so an order can't be sent twice in one go or be merged with itself.
  const orders = [...new Set(ids)].map((id) => world.outOrders.get(id))
  // An unknown id and an order of another company are treated alike. One of them is enough to
  // refuse the whole list.
  const isMissing = orders.some((order) => order?.comId !== staff.comId || order.state !== 1)
  if (!orders.length || isMissing) return refuse('配货单不存在！')
  const hasLeft = orders.some((order) => order!.outState === 1)
  return hasLeft ? refuse('配货单已经配送，请勿重复领单！') : (orders as OutOrder[])
}

/**
 * Sends one or several dispatch orders with the same people and the same department. They are all
 * checked before the first is sent, so a refusal leaves none of them half done.
 */
function takeOver(request: Request, ids: string[]): Answer {
  const { params, staff, world } = request
  const orders = waiting(request, ids)
  // The check gives back either an array of orders or a refusal, and the array test tells them
  // apart.
  if (!Array.isArray(orders)) return orders
  const helpers = params.split('assistId').map((id) => world.people.get(id)!)
  const dept =
    world.depts.get(params.number('deptId')) ??
    world.depts.find((each) => each.comId === staff.comId && each.deptType === 1)!
  // The person who takes the orders is put before the helpers, and the Set keeps a repeated record
  // once.
  for (const order of orders) send(world, order, [...new Set([staff, ...helpers])], dept)
  return ok()
}

export const workOutOrderInfo: Calls = {
  '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList': (request) =>
    ok(page(askedPackOrders(request, request.world.outOrders.rows), request.params)),

  '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfo': ({ params, staff, world }) => {
    const order = world.outOrders.get(params.text('id'))
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('配货单不存在！')
    // Orders merged into this one point to it by mergeToOrderId, so they are looked up from their
    // side.
    const mergedOrderList = world.outOrders.where((each) => each.mergeToOrderId === order.id)
    return ok(order, { extra: { mergedOrderList } })
  },

  '/washing/workOutOrderInfo/ajax/updateState': save(({ params, staff, world }) => {
    // The id is read as a list here, and only its first entry counts.
    const order = world.outOrders.get(params.list('id')[0])
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('配货单不存在！')
    // The order's own details are handed over as the packs to be released from it.
    deleteOrder(world, order, order.workOutOrderDetailList)
    return ok()
  }),

  '/washing/workOutOrderInfo/ajax/mergeOutOrder': save((request) => {
    const orders = waiting(request, request.params.split('ids'))
    // Merging is held to the same conditions as taking over: own company, state 1 and not yet on
    // the way.
    if (!Array.isArray(orders)) return orders
    // Customer and department form one key, so 12/3 and 12/4 are two owners and can't be merged.
    // The slash keeps 1/23 and 12/3 apart.
    const owners = new Set(orders.map(({ cusComId, cusDeptId }) => `${cusComId}/${cusDeptId}`))
    // Two ids that are the same have already shrunk to one order, which is refused here as too
    // few.
    if (orders.length < 2 || owners.size > 1) return refuse('只能合并同一客户同一部门的配货单！')
    return ok(mergeOrders(request.world, request.staff, orders))
  }),

  '/washing/workOrderInfo/ajax/saveWorkOrderInfoFromOutOrder': save((request) =>
    takeOver(request, [request.params.text('outOrderId')]),
  ),

  '/washing/workOrderInfo/ajax/saveWorkOrderInfoFromOutOrderBatch': save((request) =>
    takeOver(request, request.params.split('outOrderIds')),
  ),
}
