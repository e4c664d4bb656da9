// /fac/facOrderInfo/load…: what companies have ordered from a linen maker, and rented of a laundry.
import type { FacOrderInfo } from '#business/supplyOrders'
import type { World } from '../world'
import { termsOf } from '../world/people'
import { type Answer, type Calls, ok, open, page, type Request, refuse } from './call'
import { canRead, isAskedFor, isCustomer, sorted, tellSupplyOrder } from './supplyOrders'

/** A list of those that the one who asks has to do with, narrowed by what was asked for. */
const list =
  (
    isMeant: (request: Request, order: FacOrderInfo) => unknown,
    tell: (world: World, order: FacOrderInfo) => object = tellSupplyOrder,
  ) =>
  (request: Request): Answer => {
    const { world, params } = request
    const found = world.supplyOrders
      .where((order) => order.state === 1 && Boolean(isMeant(request, order)))
      .filter(isAskedFor(params))
    const { entities, ...counts } = page(sorted(found), params)
    const told = entities.map((order) => tell(world, order))
    return ok({ entities: told, ...counts })
  }

/** As it stands in lists: nothing of what is owed for it. */
function tellRental(world: World, order: FacOrderInfo): object {
  const { orderType, creditAmount, payState, payStateName, ...told } = tellSupplyOrder(world, order)
  const { facOrderDetailList, facOrderPayPlanList, ...row } = told
  return row
}

const isPurchaseOf = ({ staff }: Request, { orderType, comId, cusComId }: FacOrderInfo) =>
  orderType === 0 && [comId, cusComId].includes(staff.comId)

export const facOrderInfo: Calls = {
  /** Who has just signed comes from the platform for signing, without a login. */
  '/fac/facOrderInfo/loadFacOrderInfo': open(({ params, world, site, token }) => {
    const order = world.supplyOrders.get(params.text('id'))
    const contract = world.contracts.find(
      ({ sourceType, sourceRefId, state }) =>
        sourceRefId === order?.id && (sourceType === 1 || sourceType === 7) && state === 1,
    )
    const staff = world.people.get(site.logins.find(token)?.staffId)
    const isReader = staff ? order && canRead({ world, staff }, order) : contract
    if (!order || !isReader || order.state === 3) return refuse('订单不存在！')
    return ok(tellSupplyOrder(world, order), {
      extra: {
        contractInfo: contract && { id: contract.id, contractState: contract.contractState },
        cusRef: staff && termsOf(world, order),
      },
    })
  }),

  '/fac/facOrderInfo/loadFacOrderInfoList': list(isPurchaseOf),

  /** What the maker's storekeepers send. */
  '/fac/facOrderInfo/loadFacOrderInfoListForOut': list(
    (request, order) => isPurchaseOf(request, order) && order.comId === request.staff.comId,
  ),

  /** All at once, with their instalments. */
  '/fac/facOrderInfo/loadFacOrderForReport': list(isPurchaseOf),

  /** The unsigned ones are asked for without a state. */
  '/fac/facOrderInfo/loadFacOrderInfoListForSys': (request) => {
    const { params, staff, world } = request
    if (!staff.superStaff) return refuse('没有权限！')
    const [state, isUnsigned] = [params.number('state') || 1, !params.has('orderState')]
    const found = world.supplyOrders
      .where((order) => order.state === state)
      .filter((order) => state !== 1 || !isUnsigned || order.orderState === 0)
      .filter(isAskedFor(params))
    const { entities, ...counts } = page(sorted(found), params)
    return ok({ entities: entities.map((order) => tellSupplyOrder(world, order)), ...counts })
  },

  /** A laundry sees what it rents out. A maker asks for that of one customer, or with -1 of all. */
  '/fac/facOrderInfo/loadRentOrderInfoList': list(({ staff, params, world }, order) => {
    if (order.orderType !== 1) return false
    if (!params.has('comId')) return order.comId === staff.comId
    const comId = params.number('comId')
    return (comId === -1 || comId === order.comId) && isCustomer(world, staff.comId, order.comId)
  }, tellRental),
}
