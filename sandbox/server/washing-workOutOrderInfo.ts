// /washing/workOutOrderInfo/…: dispatch orders, and the deliveries that they become.
import { send } from '../world/sending'
import { type Calls, ok, page, refuse, save } from './call'

export const workOutOrderInfo: Calls = {
  '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList': ({ params, staff, world }) => {
    const orders = world.outOrders
      .where((order) => order.comId === staff.comId && order.state === 1)
      .filter((order) => !params.has('outState') || order.outState === params.number('outState'))
      .reverse()
    return ok(page(orders, params))
  },

  '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfo': ({ params, staff, world }) => {
    const order = world.outOrders.get(params.text('id'))
    return order?.comId === staff.comId && order.state === 1 ? ok(order) : refuse('配货单不存在！')
  },

  '/washing/workOrderInfo/ajax/saveWorkOrderInfoFromOutOrder': save(({ params, staff, world }) => {
    const order = world.outOrders.get(params.text('outOrderId'))
    if (order?.comId !== staff.comId || order.state !== 1) return refuse('配货单不存在！')
    if (order.outState === 1) return refuse('配货单已经配送，请勿重复领单！')
    const helpers = params.split('assistId').map((id) => world.people.get(id)!)
    const dept =
      world.depts.get(params.number('deptId')) ??
      world.depts.find((each) => each.comId === staff.comId && each.deptType === 1)!
    send(world, order, [...new Set([staff, ...helpers])], dept)
    return ok()
  }),
}
