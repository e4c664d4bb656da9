// /sys/contract/…: a hotel's documents go over to its new customer record.
import { termsOf } from '../world/people'
import { type Calls, forAdministrators, ok, refuse, save } from './call'

/**
 * Hands the rental orders, contracts and delivery lists of one customer over to another customer
 * of the same washing company. `orderType` narrows this to rentals or deliveries; without it both
 * go.
 */
const RENTALS = '0'
const DELIVERIES = '1'

export const contractTransfer: Calls = forAdministrators({
  '/sys/contract/transferContract': save(({ params, world }) => {
    const comId = params.number('comId')
    const [from, to] = [params.number('cusComId'), params.number('newCusComId')]
    // Both customers need terms with this company, and moving to oneself is refused.
    if (from === to || [from, to].some((cusComId) => !termsOf(world, { comId, cusComId }))) {
      return refuse('请选择此洗涤公司的两个客户！')
    }
    const { comName: cusComName } = world.companies.get(to)!
    const isOf = (document: { comId: number; cusComId: number }) =>
      document.comId === comId && document.cusComId === from
    const isAsked = (kind: string) => !params.has('orderType') || params.text('orderType') === kind
    const rentals = isAsked(RENTALS)
      ? world.supplyOrders.where((order) => order.orderType === 1 && isOf(order))
      : []
    const ids = rentals.map(({ id }) => id)
    // Contracts follow the rentals chosen above: when only deliveries are asked for, `ids` is
    // empty and no contract moves.
    const contracts = world.contracts.where(
      (contract) => isOf(contract) && ids.includes(contract.sourceRefId),
    )
    const deliveries = isAsked(DELIVERIES) ? world.sendLists.where(isOf) : []
    for (const document of [...rentals, ...contracts, ...deliveries]) {
      // Id and name change together, so that a document does not show the former customer's name.
      Object.assign(document, { cusComId: to, cusComName })
    }
    return ok()
  }),
})
