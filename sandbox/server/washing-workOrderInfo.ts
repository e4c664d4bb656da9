// /washing/workOrderInfo/…: collections and deliveries, from their first line to their approval.
import { cancelOrder } from '../world/stock'
import { type Calls, ok, page, refuse } from './call'
import { findOrders, listRow, logEntry, submitOf, termsOf, withoutPieces } from './workOrders'

export const workOrderInfo: Calls = {
  '/washing/workOrderInfo/ajax/loadWorkOrderInfoList': (request) => {
    const { params, world } = request
    const found = page(findOrders(request), params)
    return ok({ ...found, entities: found.entities.map((order) => listRow(world, order)) })
  },

  '/washing/workOrderInfo/ajax/updateState': ({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('工单不存在或已取消！')
    if (submitOf(world, order.orderId)?.checkState === 1) return refuse('工单已审批，不能取消！')
    cancelOrder(world, order)
    return ok()
  },

  '/washing/workOrderInfo/ajax/loadMainWorkOrderInfo': ({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (!order || order.comId !== staff.comId) return refuse('工单不存在！')
    if (order.state === 3) return { state: 1, message: '', data: withoutPieces(order) }
    return ok(withoutPieces(order), {
      rec: submitOf(world, order.orderId),
      cusRef: termsOf(world, order),
      extra: { deptInfo: world.depts.get(order.submitDeptId) },
    })
  },

  '/washing/workOrderInfo/ajax/saveApply': ({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (!order || order.comId !== staff.comId) return refuse('工单不存在！')
    if (order.applyState === 1) return refuse('已经申请过修改，请等待审批！')
    const applyReason = params.text('applyReason')
    Object.assign(order, { applyState: 1, applyReason, checkNote: '' })
    order.logList.push(logEntry(staff, `申请修改工单：${applyReason}`))
    return ok()
  },

  '/washing/workOrderInfo/ajax/saveEditCheck': ({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (order?.applyState !== 1) return refuse('没有待审批的修改申请！')
    const applyState = params.number('checkState') === 2 ? 2 : 3
    Object.assign(order, { applyState, checkNote: params.text('checkNote') })
    order.logList.push(logEntry(staff, applyState === 2 ? '同意修改工单' : '不同意修改工单'))
    return ok()
  },

  '/washing/workOrderInfo/ajax/updateSubmitState': ({ params, staff, world }) => {
    const submit = world.submits.get(params.number('submitId'))
    const order = world.workOrders.get(submit?.orderId)
    if (!submit || order?.comId !== staff.comId) return refuse('工单还没有提交！')
    if (submit.checkState !== 0) return refuse('工单已审批，不能取消！')
    cancelOrder(world, order)
    return ok()
  },

  '/washing/workOrderLog/ajax/loadWorkOrderLogList': ({ params, world }) =>
    ok(page(world.workOrders.get(params.number('workOrderId'))?.logList ?? [], params)),
}
