// Deliveries that are about to arrive, and which of the pieces under a reader are theirs.
import { arriveTime, qtyToArrive, type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { type Answer, addAmounts, ajax, askAside, load } from '#runtime'

export interface Delivery extends Partial<WorkOrderInfo> {
  /** The chips that are still to arrive; nothing where the server doesn't name them all. */
  awaited?: Set<string> | undefined
}

/** What the server knows of a reading. */
export interface ReadDeliveries {
  codes: string[]
  /** Those that hold any of it. */
  orders: Delivery[]
  answer: Answer
}

export const numberOf = ({ orderId }: Delivery): string => String(orderId)

export const dueOf = (orders: Delivery[]): number => addAmounts(orders.map(qtyToArrive))

/**
 * What was read of these deliveries. Where the server doesn't name their chips, it is all or nothing: other hotels' linen
 * must not go out with them.
 */
export function readOf(orders: Delivery[], { codes, orders: found }: ReadDeliveries): string[] {
  if (orders.every(({ awaited }) => awaited)) {
    return codes.filter((code) => orders.some(({ awaited }) => awaited!.has(code.toUpperCase())))
  }
  const numbers = orders.map(numberOf)
  return found.every((order) => numbers.includes(numberOf(order))) ? codes : []
}

/** Nothing when the server didn't answer, which the user has been told. */
export async function findDeliveries(codes: string[]): Promise<ReadDeliveries | undefined> {
  const answer = await ajax<Delivery | Delivery[] | null>({
    url: workOrderCall('loadByChipCodes'),
    type: 'post',
    data: { codes: codes.join() },
  })
  if (!answer) return undefined
  const orders = [answer.data ?? []].flat()
  const areWhole = await Promise.all(orders.map(fillIn))
  if (areWhole.includes(false)) return undefined
  await Promise.all(orders.map(findAwaited))
  return { codes, orders, answer }
}

/** Of several orders the server need only name the numbers. False if it doesn't tell more, which the user has read. */
async function fillIn(order: Delivery): Promise<boolean> {
  if (order.totalQty !== undefined) return true
  const { orderId } = order
  const answer = await load<Delivery>(workOrderCall('loadMainWorkOrderInfo'), { orderId })
  Object.assign(order, answer?.data)
  return !!answer
}

/** Until a delivery has arrived, all its chips are missing there. */
export async function findAwaited(order: Delivery): Promise<void> {
  const { orderId, logList } = order
  const answer = await askAside<{ orderChips?: string[] }>(
    '/washing/workOrderInfo/compareOrderChips',
    { orderId, arriveTime: arriveTime(logList ?? []) },
  )
  const missing = answer?.data?.orderChips ?? []
  const isAll = missing.length === qtyToArrive(order)
  order.awaited = isAll ? new Set(missing.map((code) => code.toUpperCase())) : undefined
}
