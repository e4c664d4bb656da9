// /fac/facOrderInfo/…: the maker carries an order out, and orders are deleted or declared void.
import type { FacOrderInfo } from '#business/supplyOrders'
import { cancelBills } from '../world/instalments'
import { newContract } from '../world/signing'
import { type Calls, ok, type Request, refuse, save } from './call'

const missing = '订单不存在！'

/** The order that a seller changes; the platform can do so in its place. */
function ofSeller({ staff, world }: Request, id: string): FacOrderInfo | undefined {
  const order = world.supplyOrders.get(id)
  const isSeller = order?.comId === staff.comId || staff.superStaff
  return order?.state === 1 && isSeller ? order : undefined
}

export const facOrderStates: Calls = {
  '/fac/facOrderInfo/updateOrderState': save((request) => {
    const order = ofSeller(request, request.params.text('id'))
    if (!order) return refuse(missing)
    if (order.orderState !== 3 || request.params.number('orderState') !== 1) {
      return refuse('订单状态已改变，不能确认！')
    }
    order.orderState = 1
    return ok()
  }),

  '/fac/facOrderInfo/saveErpNo': save((request) => {
    const order = ofSeller(request, request.params.text('id'))
    if (!order) return refuse(missing)
    order.erpNo = request.params.text('erpNo')
    return ok()
  }),

  '/fac/facOrderInfo/updateExpress': save((request) => {
    const { json } = request.params
    const order = ofSeller(request, json.text('id'))
    if (!order) return refuse(missing)
    order.expressPic = json.text('expressPic')
    return ok()
  }),

  /** The buyer signs for what has come. There is one receipt for each order. */
  '/fac/facOrderInfo/makeReceiveContract': save(({ params, staff, world }) => {
    const order = world.supplyOrders.get(params.text('id'))
    if (order?.state !== 1 || order.cusComId !== staff.comId) return refuse(missing)
    if (![2, 4].includes(order.orderState)) return refuse('订单还未发货！')
    const about = { sourceType: 5, sourceRefId: order.id } as const
    const made = world.contracts.find(
      ({ sourceType, sourceRefId, state }) =>
        state === 1 && sourceType === about.sourceType && sourceRefId === about.sourceRefId,
    )
    const title = `采购签收单${order.id}`
    const receipt = made ?? newContract(world, [order.comId, order.cusComId], { ...about, title })
    // From now on it waits for the buyer to say who signs.
    if (!made?.contractState) receipt.contractState = 1
    return ok()
  }),

  /** Nothing that was paid or signed can be deleted. */
  '/fac/facOrderInfo/updateState': save(({ params, staff, world }) => {
    const order = world.supplyOrders.get(params.list('id')[0])
    const isParty = order && [order.comId, order.cusComId].includes(staff.comId)
    if (order?.state !== 1 || !(isParty || staff.superStaff)) return refuse(missing)
    if (order.payState || order.orderState === 3) return refuse('订单已签署或已付款，不能删除！')
    order.state = 3
    return ok()
  }),

  '/fac/facOrderInfo/forbid': save(({ params, staff, world }) => {
    const order = world.supplyOrders.get(params.list('id')[0])
    if (!staff.superStaff || order?.state !== 1) return refuse(missing)
    order.state = 2
    // Nothing is left to be paid.
    for (const plan of order.facOrderPayPlanList) cancelBills(world, plan)
    return ok()
  }),
}
