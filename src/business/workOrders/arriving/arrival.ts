// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { takenPhotos } from '#blocks/photos'
import type { ChipReader } from '#blocks/reading'
import { orderName, qtyToArrive, type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { html, nothing, type TemplateResult } from '#kit'
import { addAmounts, askAside, save, t } from '#runtime'

export type Delivery = Partial<WorkOrderInfo>

interface Arrival {
  orders: Delivery[]
  reader: ChipReader | undefined
  gps: string
  note: string
  question?: string | undefined
  /** What speaks against it once the reading has ended, if anything. */
  check?: () => string | undefined
}

/** The pieces that are lost, or how many there are of each order. */
type Lost = unknown[] | Record<string, number> | null | undefined

const text = (key: string, values = {}) => t(`confirmSendWorkOrder.${key}`, values)
const url = '/storage/productChipWashingLog/ajax/checkLostChips'

export const numberOf = ({ orderId }: Delivery): string => String(orderId)

export const dueOf = (orders: Delivery[]): number => addAmounts(orders.map(qtyToArrive))

/** What is only read is read again at the door; nobody has to be asked before leaving it. */
export const isDescribed = ({ note, photos }: { note: string; photos: string[] }): boolean =>
  !!note || photos.length > 0

/** Pieces that aren't read count as lost, so that has to be seen before. Nothing while none are. */
export function arrivedView(
  orders: Delivery[],
  reader: ChipReader | undefined,
): TemplateResult | undefined {
  const [read, due] = [reader?.codes.length, dueOf(orders)]
  if (!read) return undefined
  return html`<small>${text('txtRead')}</small>
    <b class=${read < due ? 'bad' : nothing}>${read} / ${due}</b>`
}

/** Saves that deliveries have arrived, and gives the number of pieces that are missing; nothing when it wasn't saved. */
export async function saveArrival(
  { orders, reader, gps, note, question, check }: Arrival,
  button: HTMLElement,
): Promise<number | undefined> {
  const saved = await save<Lost>({
    url,
    button,
    // Pieces that aren't read yet would count as lost.
    holds: reader,
    question,
    about: orders.map(orderName).join('\n'),
    check,
    data: () => ({
      workOrderId: orders.map(numberOf).join(),
      // Whose each piece is, the server knows. Without codes it takes all for arrived.
      chipIds: (reader?.codes ?? []).join(),
      imgUrl: takenPhotos().join(),
      gps,
      note,
    }),
    keepLocked: true,
  })
  if (!saved) return undefined
  const lost = saved.data ?? []
  return Array.isArray(lost) ? lost.length : addAmounts(Object.values(lost))
}

/** As the server has it by now; what it doesn't tell stays the same. */
export async function latest<T extends Delivery>(order: T): Promise<T> {
  const { orderId } = order
  const answer = await askAside<T>(workOrderCall('loadMainWorkOrderInfo'), { orderId })
  return { ...order, ...answer?.data }
}

/** What the user reads then. */
export const outcome = (lost: number, words: { all: string; missing: string }): string =>
  lost > 0 ? `${words.missing}${lost}` : words.all
