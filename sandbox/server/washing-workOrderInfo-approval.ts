// /washing/workOrderInfo/…: the approval of work orders that were submitted to a department.
import type { SubmitOrder } from '#business/workOrders'
import type { World } from '../world'
import { charge } from '../world/balances'
import { now } from '../world/calendar'
import type { WorkOrder } from '../world/newWorkOrder'
import { logEntry } from '../world/newWorkOrder'
import { type Person, termsOf } from '../world/people'
import { groupBy } from '../world/table'
import { type Answer, ask, type Calls, ok, type Request, refuse, save } from './call'
import { hasRight, office } from './company-staffInfo-members'
import { readMessage } from './sys-messageInfo'
import { askedOrders, listOf, submitOf, withoutPieces } from './workOrders'

/** Heads of departments decide on what was submitted to theirs. */
const mayDecide = (request: Request, order: WorkOrder) =>
  hasRight(request, office) ||
  (!!request.member?.roles.includes('ROLE_DEPT_MANAGER') &&
    request.member.deptIds.includes(order.submitDeptId))

/** Nobody knows yet what these orders earn: how many kinds without a washing price each customer has. */
function withoutPrice(world: World, orders: WorkOrder[]) {
  // One line for each kind on each order, still with repeats: two orders of a customer with the
  // same product give two lines.
  const lines = orders.flatMap(({ cusComName, workOrderDetailList }) =>
    workOrderDetailList.map(({ productId }) => ({ cusComName, productId })),
  )
  // A price of 0 counts as missing, just like a product that isn't found.
  const unpriced = lines.filter(({ productId }) => !world.products.get(productId)?.washingPrice)
  // Kinds are counted, not lines. If a customer's orders have products 5, 5 and 8 without a price,
  // cnt is 2.
  return [...groupBy(unpriced, ({ cusComName }) => cusComName)].map(([com_name, found]) => ({
    com_name,
    cnt: new Set(found.map(({ productId }) => productId)).size,
  }))
}

/**
 * Decides on one submission or on several together. Each check covers the whole list before the
 * first record is written, so one order that can't be decided stops all of them. The lists of
 * submissions and orders run in parallel, by index.
 */
function decide(request: Request, submitIds: string[]): Answer {
  const { params, staff, world } = request
  const submits = submitIds.map((id) => world.submits.get(id))
  const orders = submits.map((submit) => world.workOrders.get(submit?.orderId))
  // An id that leads to no order fails here, as undefined has no company. That is what makes the
  // non-null assertions further down hold. The length is tested separately because every() is true
  // for an empty list.
  const isKnown = orders.every((order) => order?.comId === staff.comId && order.state === 1)
  if (!orders.length || !isKnown) return refuse('工单不存在或已取消！')
  if (!orders.every((order) => mayDecide(request, order!))) return refuse('您没有审批权限！')
  // Only 1 approves. Anything else, a missing value included, is a rejection.
  const checkState = params.number('checkState') === 1 ? 1 : 2
  // Refused only if the whole list already has this result. If one of three still differs, all
  // three are recorded again, and an earlier decision can be turned into its opposite.
  if (submits.every((submit) => submit!.checkState === checkState)) return refuse('工单已审批！')
  const unpriced = withoutPrice(world, orders as WorkOrder[])
  // The question carries the customers and their counts as data. The same request with confirmFlag
  // 1 gets past it; nothing has been changed until then.
  if (unpriced.length && params.number('confirmFlag') !== 1) return ask('', -2, { data: unpriced })
  for (const [index, submit] of submits.entries()) {
    record(world, submit!, orders[index]!, checkState, staff, params.text('checkNote'))
  }
  return ok()
}

/**
 * Puts the decision on the submission, then has the order charged, then logs it. The charge is
 * given only the order, so the new checkState has to be in place before that call. It runs after a
 * rejection as well as after an approval.
 */
function record(
  world: World,
  submit: SubmitOrder,
  order: WorkOrder,
  checkState: 1 | 2,
  staff: Person,
  checkNote: string,
) {
  const checkStateName = checkState === 1 ? '已同意' : '不同意'
  Object.assign(submit, {
    checkState,
    checkStateName,
    checkUserId: staff.staffId,
    checkUserName: staff.nickname,
    checkDeptName: world.depts.get(order.submitDeptId)?.deptName ?? '',
    checkTime: now(),
    checkNote,
  })
  charge(world, order)
  // The trim takes off the blank that would be left at the end when there is no note.
  order.logList.push(logEntry(now(), staff, `审批${checkStateName} ${checkNote}`.trim()))
}

export const workOrderApproval: Calls = {
  '/washing/workOrderInfo/ajax/loadCheckWorkOrderInfoList': (request) => {
    const { params, staff, member, world } = request
    // With deptFlag 1 the list shrinks to orders submitted to the person's own departments.
    // Somebody without a member record then sees none.
    const ofOwnDept = params.number('deptFlag') === 1
    const orders = askedOrders(world, params).filter(
      (order) =>
        order.comId === staff.comId &&
        submitOf(world, order.orderId) &&
        (!ofOwnDept || member?.deptIds.includes(order.submitDeptId)),
    )
    return listOf(world, orders, params)
  },

  '/washing/workOrderInfo/ajax/loadWorkOrderInfoForCheck': (request) => {
    const { params, staff, world } = request
    const rec = world.submits.get(params.number('submitId'))
    const order = world.workOrders.get(rec?.orderId)
    // Called before the order is checked, so the message is dealt with even if its order turns out
    // to be cancelled.
    const msgRef = readMessage(request)
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('工单不存在或已取消！')
    // The right shown to the client comes from the same test that the decision itself applies. The
    // msgRef key is left out altogether when there is no message.
    return ok(withoutPieces(order), {
      rec,
      cusRef: termsOf(world, order),
      hasCheckRight: mayDecide(request, order) ? 1 : 0,
      ...(msgRef && { msgRef }),
    })
  },

  '/washing/workOrderInfo/ajax/saveCheckWorkResult': save((request) =>
    decide(request, [request.params.text('submitId')]),
  ),

  '/washing/workOrderInfo/ajax/saveCheckWorkResults': save((request) =>
    decide(request, request.params.split('submitIds')),
  ),

  /** Nothing differs until the linen has been read where the order brought it. */
  '/washing/workOrderInfo/compareOrderChips': ({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (order?.comId !== staff.comId) return refuse('工单不存在！')
    // Without readCodes the order's own codes stand in for them, which makes both lists empty.
    // With codes A, B, C on the order and B, C, D read, fileChips is D and orderChips is A.
    const { chipCodes, readCodes = chipCodes } = order
    return ok({
      fileChips: readCodes.filter((code) => !chipCodes.includes(code)),
      orderChips: chipCodes.filter((code) => !readCodes.includes(code)),
    })
  },
}
