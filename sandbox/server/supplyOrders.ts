// How the server tells its clients about supply orders; several modules answer with them.
import type { FacOrderInfo } from '#business/supplyOrders'
import type { World } from '../world'
import type { Request } from './call'
import type { Params } from './params'

const payStates = ['未付款', '部分付款', '全部付款']
const orderStates = ['已创建', '已确认', '已出库', '已签署合同', '已签收']

export function tellSupplyOrder(world: World, order: FacOrderInfo): FacOrderInfo {
  const { comId, monthCount, useChip, orderState, payState } = order
  return {
    ...order,
    comName: world.companies.get(comId)!.comName,
    useChipName: useChip ? '是' : '否',
    payTypeName: monthCount ? `分${monthCount}期付款` : '一次性付款',
    orderStateName: orderStates[orderState],
    payStateName: payStates[payState],
    facOrderPayPlanList: order.facOrderPayPlanList.map((plan) => ({
      ...plan,
      payStateName: payStates[plan.payState],
    })),
  }
}

/** Both parties see an order, and the administrators of the platform; a maker what its customers rent out, too. */
export function canRead(
  { staff, world }: Pick<Request, 'staff' | 'world'>,
  { comId, cusComId, orderType }: FacOrderInfo,
) {
  if (staff.superStaff || [comId, cusComId].includes(staff.comId)) return true
  return orderType === 1 && isCustomer(world, staff.comId, comId)
}

export const isCustomer = (world: World, makerId: number, comId: number): boolean =>
  world.companies.get(makerId)?.comType === '03' &&
  world.cusRefs.where((each) => each.comId === makerId).some((each) => each.cusComId === comId)

/** The newest come first. */
export const sorted = (orders: FacOrderInfo[]) =>
  orders.sort((a, b) => b.createTime.localeCompare(a.createTime))

/** Whether it is one of those that a list was asked for. */
export const isAskedFor =
  (params: Params) =>
  ({ createTime, comId, cusComId, cusComName, orderState, orderType, ...order }: FacOrderInfo) => {
    const is = (name: string, value: unknown) =>
      !params.has(name) || params.text(name) === String(value)
    const day = createTime.slice(0, 10)
    const states = [...params.list('orderStates'), ...params.split('orderStates')]
    const partner = params.text('cusComId')
    return (
      (!params.has('startDate') || day >= params.text('startDate')) &&
      (!params.has('endDate') || day <= params.text('endDate')) &&
      (!partner || [comId, cusComId].map(String).includes(partner)) &&
      cusComName.includes(params.text('cusComName')) &&
      (!states.length || states.includes(String(orderState))) &&
      is('orderState', orderState) &&
      is('orderType', orderType) &&
      is('payState', order.payState)
    )
  }
