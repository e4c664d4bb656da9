// /fac/facOrderInfo/…: what companies have ordered from a linen maker.
import { type Calls, ok, page, refuse } from './call'

export const facOrderInfo: Calls = {
  '/fac/facOrderInfo/loadFacOrderInfo': ({ params, staff, world }) => {
    const order = world.supplyOrders.get(params.text('id'))
    const isParty = order && [order.comId, order.cusComId].includes(staff.comId)
    return isParty && order.state === 1 ? ok(order) : refuse('订单不存在！')
  },

  /** Those of which not everything has been sent. */
  '/fac/facOrderInfo/loadFacOrderInfoListForOut': ({ params, staff, world }) => {
    const orders = world.supplyOrders
      .where(({ comId, state }) => comId === staff.comId && state === 1)
      .filter(({ totalQty, outedQty }) => totalQty > outedQty)
    return ok(page(orders.reverse(), params))
  },
}
