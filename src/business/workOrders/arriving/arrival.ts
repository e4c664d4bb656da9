// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { asSeen } from '#blocks/decision'
import { takenPhotos } from '#blocks/photos'
import type { ChipReader } from '#blocks/reading'
import { qtyToArrive, type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { confirm, html, nothing, type TemplateResult } from '#kit'
import { addAmounts, askAside, type IsAsSeen, isCode, save, t } from '#runtime'

export type Delivery = Partial<WorkOrderInfo>

interface Arrival {
  orders: Delivery[]
  reader: ChipReader | undefined
  gps: string
  note: string
  /** What is asked where nothing speaks against it. */
  question?: string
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

/**
 * Saves that deliveries have arrived, and gives the number of pieces that are missing; nothing when it wasn't saved. `reload`
 * shows how they stand when somebody was faster.
 */
export async function saveArrival(
  { orders, reader, gps, note, question }: Arrival,
  button: HTMLElement,
  reload: () => unknown,
): Promise<number | undefined> {
  // Whose each piece is, the server knows.
  const codes = reader?.codes ?? []
  const agrees = () => {
    const doubt = doubtAbout(orders, codes.length)
    if (doubt && codes.length) return isSure(doubt, reader!)
    const asked = doubt ?? question
    return !asked || confirm(asked, { title: t('common.msgTitle') })
  }
  // What is read behind the question would stand on the screen, and count as lost.
  if (!reader?.fault) reader?.rest(true)
  const saved = await save<Lost>({
    url,
    button,
    // Pieces that aren't read yet would count as lost.
    check: () => reader?.fault,
    data: async () =>
      (await agrees())
        ? {
            workOrderId: orders.map(numberOf).join(),
            // Without codes the server takes all pieces for arrived.
            chipIds: codes.join(),
            imgUrl: takenPhotos().join(),
            gps,
            note,
          }
        : undefined,
    isAsSeen: isAsSeen(orders, reload),
    keepLocked: true,
    afterRefusal: reload,
  })
  reader?.rest(false)
  if (!saved) return undefined
  if (codes.length) await reader?.saved()
  const lost = saved.data ?? []
  return Array.isArray(lost) ? lost.length : addAmounts(Object.values(lost))
}

function doubtAbout(orders: Delivery[], read: number): string | undefined {
  const due = dueOf(orders)
  if (read) {
    return read < due ? text('msgMisses', { due, read, lost: due - read }) : undefined
  }
  // Where a part has arrived before, all that was missing then would count as found.
  const isRest = orders.some(({ orderState }) => isCode(orderState, 1))
  return isRest ? text('msgFound', { due }) : undefined
}

/** A colleague may have confirmed them: what was missing then would be taken for found. */
function isAsSeen(orders: Delivery[], reload: () => unknown): IsAsSeen {
  let now = orders
  const look = asSeen(
    () => now.map((order) => [text('lblToArrive'), qtyToArrive(order)]),
    async () => {
      now = await Promise.all(orders.map(latest))
    },
  )
  return async () => {
    if (await look()) return true
    await reload()
    return false
  }
}

/** As the server has it by now; what it doesn't tell stays the same. */
export async function latest<T extends Delivery>(order: T): Promise<T> {
  const { orderId } = order
  const answer = await askAside<T>(workOrderCall('loadMainWorkOrderInfo'), { orderId })
  return { ...order, ...answer?.data }
}

/** What is missing may only not have been read yet: scanned while the phone was locked, say. */
const isSure = (doubt: string, reader: ChipReader): Promise<boolean> =>
  reader.asks(() =>
    confirm([reader.leftOutText ?? [], doubt].flat(), {
      ok: text('btnConfirm'),
      cancel: text('btnGoOnReading'),
      danger: true,
    }),
  )

/** What the user reads then. */
export const outcome = (lost: number, words: { all: string; missing: string }): string =>
  lost > 0 ? `${words.missing}${lost}` : words.all
