// Whose the linen under a reader is. Pieces count for a delivery only if they belong to it: what else lies there must not
// hide that some of it are missing.

import { absence, allLooks, type Found, loadAgain } from '#blocks/decision'
import {
  arriveTime,
  deletionIn,
  orderName,
  qtyToArrive,
  type WorkOrderInfo,
  workOrderCall,
} from '#business/workOrders'
import {
  type Answer,
  addAmounts,
  ajax,
  askAside,
  fact,
  isCode,
  load,
  requestQuietly,
} from '#runtime'

export interface Delivery extends Partial<WorkOrderInfo> {
  /** The chips that are still to arrive; nothing where the server doesn't name them all. */
  awaited?: Set<string> | undefined
}

export interface ReadDeliveries {
  codes: string[]
  /** Numbers of the orders that hold any of them; nothing where the server refused to tell. */
  orderIds: string[] | undefined
  answer: Answer
}

/** What a reading says of deliveries. */
export interface Arrived {
  /** How many pieces are still to arrive. */
  due: number
  /** How many of those were read. Nothing where nobody can tell which pieces are theirs. */
  newlyArrived: number | undefined
  /** Pieces that were read besides: they belong elsewhere, or have arrived before. */
  others: number
}

export const numberOf = ({ orderId }: Delivery): string => String(orderId)

export const dueOf = (orders: Delivery[]): number => addAmounts(orders.map(qtyToArrive))

/** A part has arrived before: what was missing then stays missing until it is read. */
export const wasCounted = (orders: Delivery[]): boolean =>
  orders.some(({ orderState }) => isCode(orderState, 1))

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
  return { codes, orderIds: isCode(answer.state, -1) ? undefined : orders.map(numberOf), answer }
}

/** Of several orders the server need only name the numbers. False if it doesn't tell more, which the user has read. */
async function fillIn(order: Delivery): Promise<boolean> {
  if (order.totalQty !== undefined) return true
  const { orderId } = order
  const answer = await load<Delivery>(workOrderCall('loadMainWorkOrderInfo'), { orderId })
  Object.assign(order, answer?.data)
  return !!answer
}

/** The same orders as they stand now, which `reload` shows; nothing where the server doesn't say. */
export const loadDeliveries = (
  orders: Delivery[],
  reload: () => unknown,
): Promise<Found<Delivery>[] | undefined> =>
  allLooks(
    orders.map((order) =>
      loadAgain<Delivery, Delivery>(
        workOrderCall('loadMainWorkOrderInfo'),
        { orderId: order.orderId },
        ({ data }) => ({ now: data, end: reload }),
        reload,
        (answer) => {
          const reason = deletionIn(answer) ?? absence(answer)
          return reason && fact(orderName(order), reason)
        },
      ),
    ),
  )

/** How many pieces of orders that were confirmed are missing; nothing where the server doesn't say. */
export async function findLost(orders: Delivery[]): Promise<number | undefined> {
  const url = workOrderCall('loadMainWorkOrderInfo')
  const answers = await Promise.all(
    orders.map(({ orderId }) => requestQuietly<Delivery>(url, { orderId })),
  )
  const found = answers.flatMap((answer) => (typeof answer === 'object' && answer.data) || [])
  return found.length < orders.length ? undefined : dueOf(found)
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

export function arrivedOf(orders: Delivery[], { codes, orderIds }: ReadDeliveries): Arrived {
  const due = dueOf(orders)
  const isRead = codes.map((code) => orders.some(({ awaited }) => awaited?.has(code.toUpperCase())))
  const named = isRead.filter(Boolean).length
  const unnamed = orders.filter(
    (order) => !order.awaited && (!orderIds || orderIds.includes(numberOf(order))),
  )
  if (!unnamed.length) return { due, newlyArrived: named, others: codes.length - named }
  // All that was read is theirs if it is of no other order. Of one that has arrived before, it may have been there already.
  const numbers = orders.map(numberOf)
  const isTheirs = orderIds?.every((id) => numbers.includes(id)) && !wasCounted(unnamed)
  return { due, newlyArrived: isTheirs ? Math.min(due, codes.length) : undefined, others: 0 }
}
