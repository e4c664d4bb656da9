// /washing/workOrderInfo/…: orders that people write by hand, and their submission.
import type { DeptInfo } from '#business/staff'
import type { World } from '../world'
import { correct, enter, type Written, workers } from '../world/byHand'
import { now } from '../world/calendar'
import { logEntry, newSubmit } from '../world/newWorkOrder'
import type { Person } from '../world/people'
import { type Calls, ok, type Request, refuse, save } from './call'
import type { Params } from './params'
import { listRow, submitOf, withoutPieces } from './workOrders'

/** The form in which work orders are written by hand. */
const readForm = (world: World, params: Params, submitDept: DeptInfo): Written => ({
  submitDept,
  cusComId: params.number('cusComId'),
  cusDeptId: params.number('cusDeptId'),
  orderDate: params.text('orderDate') || world.calendar.day(),
  helpers: named(world, params.split('assistId')),
  rows: params.rows('productId', 'refProductId', 'productName', 'getCount', 'oweCount'),
  more: {
    gps: params.text('gps'),
    orderImage: params.repeated('imgUrl').join(),
  },
})

/**
 * Keeps the order of the ids and passes over those that belong to nobody, so the result may be
 * shorter than the list, or empty.
 */
const named = (world: World, ids: string[]): Person[] =>
  ids.map((id) => world.people.get(id)).filter((each) => each !== undefined)

/** A pipeline department has to do with the submission of an order, everybody else with the order. */
function deptFor({ world, member }: Request, submitDeptId: number): DeptInfo | undefined {
  // Without a member record there are no own departments, and the order's department is taken.
  // Otherwise the first own one with opType 1 wins over it.
  const own = member?.deptIds.map((id) => world.depts.get(id))
  return own?.find((dept) => dept?.opType === 1) ?? world.depts.get(submitDeptId)
}

export const writtenWorkOrders: Calls = {
  '/washing/workOrderInfo/ajax/loadWorkOrderInfo': (request) => {
    const { params, staff, world } = request
    const order = world.workOrders.get(params.number('orderId'))
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('工单不存在或已取消！')
    const deptInfo = deptFor(request, order.submitDeptId)
    const { deptId: submitDeptId, deptName: submitDeptName } = deptInfo ?? {}
    // False for viewers outside a pipeline department, undefined if the order hasn't been
    // submitted. Either way the helpers shown are those of the order, not those of the submission.
    const submit = deptInfo?.opType === 1 && submitOf(world, order.orderId)
    const assistList = submit ? submit.staffList.map((each) => each.staffInfo) : order.assistList
    const seen = { submitDeptId, submitDeptName, assistList }
    // The viewer's department and helpers are spread last so that they replace the order's own
    // fields of the same names.
    return ok({ ...withoutPieces(order), ...seen }, { deptInfo })
  },

  '/washing/workOrderInfo/ajax/saveWorkOrderInfo': save(({ params, staff, member, world }) => {
    // No department in the form, or 0, means the first one of the person who writes the order.
    const dept = world.depts.get(params.number('orderDeptId') || member?.deptIds[0])
    // The company check also catches a department that wasn't found, so dept is certain to exist
    // from here on.
    if (dept?.comId !== staff.comId) return refuse('请选择工单部门！')
    const written = readForm(world, params, dept)
    if (!world.companies.get(written.cusComId)) return refuse('请选择客户！')
    // Only the number of the new order goes back to the client.
    return ok({ orderId: enter(world, written, staff).orderId })
  }),

  '/washing/workOrderInfo/ajax/updateWorkOrderInfo': save(({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('工单不存在或已取消！')
    // Only orders with sourceType 0 can be corrected through this form.
    if (order.sourceType !== 0) return refuse('只能修改手工填写的工单！')
    // An order without a submission counts as undecided, just like one whose checkState is 0. Both
    // can be corrected freely.
    const isDecided = (submitOf(world, order.orderId)?.checkState ?? 0) !== 0
    // After a decision, whether 1 or 2, a correction needs applyState 2, which saveEditCheck sets
    // when it grants a request for changes.
    if (isDecided && order.applyState !== 2) return refuse('工单已审批，请先申请修改！')
    // Unlike a new order, a correction has to name its department: there is no falling back on the
    // person's own, and one with opType 1 is turned down.
    const dept = world.depts.get(params.number('orderDeptId'))
    if (dept?.comId !== staff.comId || dept.opType === 1) return refuse('请选择填单部门！')
    correct(world, order, readForm(world, params, dept), staff)
    return ok()
  }),

  '/washing/workOrderInfo/ajax/loadUnCommitOrderList': ({ params, staff, world }) => {
    // Compared as the beginning of orderDate, so a time after the day does no harm. Without a day
    // in the request, the calendar's current one is used.
    const day = params.text('orderDate') || world.calendar.day()
    // The customer is compared in any case, whereas department and type count only if they were
    // sent. Orders that have a submission drop out, which keeps them from being offered for a
    // second one.
    const waiting = world.workOrders.where(
      (order) =>
        order.comId === staff.comId &&
        order.state === 1 &&
        order.cusComId === params.number('cusComId') &&
        (!params.has('cusDeptId') || order.cusDeptId === params.number('cusDeptId')) &&
        (!params.has('orderType') || order.orderType === params.number('orderType')) &&
        order.orderDate.startsWith(day) &&
        !submitOf(world, order.orderId),
    )
    return ok(waiting.map((order) => listRow(world, order)))
  },

  '/washing/workOrderInfo/ajax/saveSubmitOrder': save(({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    const dept = world.depts.get(params.number('deptId'))
    if (order?.comId !== staff.comId || !dept) return refuse('工单不存在！')
    // An order has at most one submission through this call; later changes to its workers go
    // through updateSubmitOrder.
    if (submitOf(world, order.orderId)) return refuse('工单已经提交，请勿重复提交！')
    const chosen = named(world, params.list('staffId'))
    // If nobody valid was chosen, the person who submits is the only worker. The workers are
    // spread last, so they win over fields of the same names in the new submission.
    const submit = { ...newSubmit(order, dept), ...workers(chosen.length ? chosen : [staff]) }
    order.logList.push(logEntry(now(), staff, `提交到${dept.deptName}`))
    // The answer is the number of the new submission, not that of the order.
    return ok(world.submits.add(submit).submitId)
  }),

  '/washing/workOrderInfo/ajax/updateSubmitOrder': save(({ params, staff, world }) => {
    const submit = world.submits.get(params.number('submitId'))
    const order = world.workOrders.get(submit?.orderId)
    if (!submit || order?.comId !== staff.comId) return refuse('工单还没有提交！')
    // Workers can be changed only while the submission is undecided.
    if (submit.checkState !== 0) return refuse('工单已审批，不能修改！')
    const chosen = named(world, params.list('staffId'))
    // Here the person who saves is put first and stays among the workers even if others are
    // chosen; on submitting, that happens only when nobody is. The Set compares records by
    // identity and so drops the same record named twice.
    Object.assign(submit, workers([...new Set([staff, ...chosen])]))
    return ok()
  }),
}
