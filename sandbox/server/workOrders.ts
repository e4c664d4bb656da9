// Work orders as the server tells of them, and who sees which.
import type { SubmitOrder } from '#business/workOrders'
import type { World } from '../world'
import { cents } from '../world/money'
import type { WorkOrder } from '../world/newWorkOrder'
import { termsOf } from '../world/people'
import { type Answer, ok, page, type Request } from './call'
import type { Params } from './params'

export const submitOf = (world: World, orderId: number): SubmitOrder | undefined =>
  world.submits.find((submit) => submit.orderId === orderId)

/** What only the server knows of an order stays there. */
export function withoutPieces({ chipCodes, readCodes, ...order }: WorkOrder) {
  return order
}

/** An order in a list: without its pieces and log, with the decision about its submission. */
export function listRow(world: World, order: WorkOrder) {
  const { chipCodes, readCodes, logList, ...row } = order
  const submit = submitOf(world, order.orderId)
  return {
    ...row,
    submitId: submit?.submitId ?? '',
    checkState: submit?.checkState ?? 0,
    checkStateName: submit?.checkStateName ?? '待提交',
    checkUserId: submit?.checkUserId ?? 0,
    checkNickname: submit?.checkUserName ?? '',
    checkTime: submit?.checkTime ?? '',
    workAmount: submit?.workAmount ?? 0,
    billWorkOrderType: termsOf(world, order)?.billWorkOrderType,
  }
}

/** The page of a list that a query asks for. */
export function listOf(world: World, orders: WorkOrder[], params: Params): Answer {
  const found = page(orders, params)
  return ok({ ...found, entities: found.entities.map((order) => listRow(world, order)) })
}

/** The orders that the fields of a query ask for, the newest first. Fields that are empty ask for nothing. */
export function askedOrders(world: World, params: Params): WorkOrder[] {
  const day = (text: string) => text.slice(0, 10)
  const [from, to] = [day(params.text('startDate')), day(params.text('endDate'))]
  const code = (name: string) => (params.has(name) ? params.number(name) : undefined)
  const is = (wanted: number | undefined, value: number) => wanted === undefined || wanted === value
  const checked = code('checkState')
  const worker = code('workStaffId')
  const state = code('state') ?? 1
  return world.workOrders
    .where(
      (order) =>
        order.state === state &&
        is(code('cusComId'), order.cusComId) &&
        is(code('cusDeptId'), order.cusDeptId) &&
        is(code('orderType'), order.orderType) &&
        is(code('sourceType'), order.sourceType) &&
        is(code('payState'), order.payState) &&
        (!from || day(order.orderDate) >= from) &&
        (!to || day(order.orderDate) <= to) &&
        (worker === undefined || order.assistList.some((each) => each.staffId === worker)),
    )
    .filter((order) => {
      if (checked === undefined) return true
      return (submitOf(world, order.orderId)?.checkState ?? 0) === 0 ? checked === 0 : checked === 1
    })
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.orderId - a.orderId)
}

/** Whose orders somebody may see: their company's, or as an administrator those of whichever company is asked for. */
function isTheirs({ params, staff }: Request, { comId }: WorkOrder): boolean {
  const asked = (staff.superStaff && params.number('comId')) || staff.comId
  return asked === -1 || asked === comId
}

/** Those of the staff's company that its lists show the signed-in user. */
export function findOrders(request: Request): WorkOrder[] {
  const { params, staff, member, world } = request
  const isManager = member?.roles.some((role) => /CREATER|MANAGER/.test(role))
  const seesAll = isManager || params.number('showAll') === 1
  return askedOrders(world, params).filter(
    (order) =>
      isTheirs(request, order) &&
      (seesAll || order.assistList.some((each) => each.staffId === staff.staffId)),
  )
}

/** Work orders that are to be paid together, with the sum that the payer was shown; a text tells why they can't be. */
export function payableWorkOrders(
  world: World,
  ids: string[],
  parties: Partial<Pick<WorkOrder, 'comId' | 'cusComId'>>,
  shownSum?: number,
): WorkOrder[] | string {
  const orders = ids.map((id) => world.workOrders.get(id))
  const fits = (order: WorkOrder) =>
    order.state === 1 && Object.entries(parties).every(([key, id]) => order[key as 'comId'] === id)
  if (!orders.length || !orders.every((order) => order && fits(order))) return '工单不存在！'
  if (new Set(orders).size < orders.length) return '同一工单不能重复支付！'
  const paid = orders.filter((order) => order!.payState === 1)
  if (paid.length) return `有${paid.length}张工单已经支付，请刷新后重新选择！`
  const sum = cents(orders.reduce((total, order) => total + order!.washingAmount, 0))
  if (shownSum !== undefined && cents(shownSum) !== sum) {
    return '工单的洗涤费已有变化，请刷新后重新支付！'
  }
  return orders as WorkOrder[]
}
