// What work orders cost customers: the same for statements, reports, salaries and balances.
import type { CusRef } from '#business/companies'
import { type WorkOrder, worthOf } from './newWorkOrder'
import { type People, type Terms, termsOf } from './people'
import type { Work } from './work'

type Known = Pick<People, 'cusRefs'> & Pick<Work, 'workOrders' | 'submits'>

export interface Period {
  startDate: string
  endDate: string
}

/** A date that isn't named is no limit. */
export const isWithin =
  ({ startDate, endDate }: Period) =>
  (date: string): boolean =>
    (!startDate || date.slice(0, 10) >= startDate) && (!endDate || date.slice(0, 10) <= endDate)

/** Collected to be washed again, which costs nothing. */
export const isRewash = ({ orderType, washingType }: WorkOrder) =>
  orderType === 0 && washingType === 1

/** An order, and beside it what was typed as coming back with a collection, as if that had come on an order of its own. */
export function withRewash(order: WorkOrder): WorkOrder[] {
  const lines = order.workOrderDetailList
    .filter(({ oweCount }) => order.orderType === 0 && oweCount > 0)
    .map((line) => ({ ...line, getCount: line.oweCount }))
  const back = { ...order, washingType: 1, washingAmount: 0, workOrderDetailList: lines } as const
  return lines.length ? [order, back] : [order]
}

/** A customer pays either for collections or for deliveries, and for none that was cancelled or refused. */
export const isDue = (
  { submits }: Pick<Work, 'submits'>,
  { billWorkOrderType }: CusRef,
  order: WorkOrder,
): boolean =>
  order.state === 1 &&
  (order.orderType === billWorkOrderType || isRewash(order)) &&
  submits.find(({ orderId }) => orderId === order.orderId)?.checkState !== 2

/** The work orders that the fees of a period consist of. */
export function feeOrders(world: Known, terms: Terms, period: Period): WorkOrder[] {
  const isInPeriod = isWithin(period)
  return world.workOrders
    .where(
      ({ comId, cusComId, orderDate }) =>
        comId === terms.comId && cusComId === terms.cusComId && isInPeriod(orderDate),
    )
    .flatMap(withRewash)
    .filter((order) => isDue(world, terms, order))
}

/** How a due order counts: what came back is taken off where deliveries are billed, and costs nothing elsewhere. */
export const signOf = ({ billWorkOrderType }: CusRef, order: WorkOrder): 1 | 0 | -1 =>
  !isRewash(order) ? 1 : billWorkOrderType === 1 ? -1 : 0

/** What an order adds to the fees; nothing unless it is due. */
export function feeOf(world: Known, order: WorkOrder): number {
  const terms = termsOf(world, order)
  if (!terms || !isDue(world, terms, order)) return 0
  return signOf(terms, order) * worthOf({ ...order, washingType: 0 })
}
