// /washing/workOrderInfo/…: collections and deliveries, from their first line to their approval.
import { cancelOrder } from '../world/stock'
import { type Calls, ok, page, refuse } from './call'
import { findOrders, listRow, submitOf } from './workOrders'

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
}
