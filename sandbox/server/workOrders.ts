// Work orders as the server tells of them, and who sees which.
import type { SubmitOrder } from '#records'
import type { World } from '../world'
import type { WorkOrder } from '../world/work'
import type { Request } from './call'

export const submitOf = (world: World, orderId: number): SubmitOrder | undefined =>
  world.submits.find((submit) => submit.orderId === orderId)

export const termsOf = (world: World, order: WorkOrder) =>
  world.cusRefs.find((each) => each.comId === order.comId && each.cusComId === order.cusComId)

/** An order in a list: without its pieces and log, with the decision about its submission. */
export function listRow(world: World, order: WorkOrder) {
  const { chipCodes, logList, ...row } = order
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

/** The orders of the staff's company that a list asks for, the newest first. */
export function findOrders({ params, staff, member, world }: Request): WorkOrder[] {
  const day = (text: string) => text.slice(0, 10)
  const [from, to] = [day(params.text('startDate')), day(params.text('endDate'))]
  const code = (name: string) => (params.has(name) ? params.number(name) : undefined)
  const is = (wanted: number | undefined, value: number) => wanted === undefined || wanted === value
  const checked = code('checkState')
  const state = code('state') ?? 1
  const isManager = member?.roles.some((role) => /CREATER|MANAGER/.test(role))
  const seesAll = isManager || params.number('showAll') === 1
  return world.workOrders
    .where(
      (order) =>
        order.comId === staff.comId &&
        order.state === state &&
        is(code('cusComId'), order.cusComId) &&
        is(code('orderType'), order.orderType) &&
        is(code('sourceType'), order.sourceType) &&
        (!from || day(order.orderDate) >= from) &&
        (!to || day(order.orderDate) <= to) &&
        (seesAll || order.assistList.some((each) => each.staffId === staff.staffId)),
    )
    .filter((order) => {
      if (checked === undefined) return true
      return (submitOf(world, order.orderId)?.checkState ?? 0) === 0 ? checked === 0 : checked === 1
    })
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.orderId - a.orderId)
}
