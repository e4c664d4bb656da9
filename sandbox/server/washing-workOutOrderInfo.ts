// /washing/workOutOrderInfo/…: dispatch orders.
import { type Calls, ok, page } from './call'

export const workOutOrderInfo: Calls = {
  '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList': ({ params, staff, world }) => {
    const orders = world.outOrders
      .where((order) => order.comId === staff.comId && order.state === 1)
      .filter((order) => !params.has('outState') || order.outState === params.number('outState'))
      .reverse()
    return ok(page(orders, params))
  },
}
