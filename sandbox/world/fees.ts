// What work orders cost customers: the same for statements, reports, salaries and balances.
import type { CusRef } from '#business/companies'
import type { WorkOrder } from './newWorkOrder'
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
  return world.workOrders.where(
    (order) =>
      order.comId === terms.comId &&
      order.cusComId === terms.cusComId &&
      isInPeriod(order.orderDate) &&
      isDue(world, terms, order),
  )
}

/** What an order adds to the fees. Where deliveries are billed, those of what came back are taken off again. */
export function feeOf(world: Known, order: WorkOrder): number {
  const billed = termsOf(world, order)?.billWorkOrderType
  if (!isRewash(order)) return order.orderType === billed ? order.washingAmount : 0
  if (billed !== 1) return 0
  return -order.workOrderDetailList.reduce(
    (sum, line) => sum + line.getCount * line.washingPrice,
    0,
  )
}
