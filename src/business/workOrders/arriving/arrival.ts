// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { asSeen } from '#blocks/decision'
import { takenPhotos } from '#blocks/photos'
import type { ChipReader } from '#blocks/reading'
import { qtyToArrive, workOrderCall } from '#business/workOrders'
import { confirm, html, nothing, type TemplateResult } from '#kit'
import { addAmounts, askAside, type IsAsSeen, isCode, save, t } from '#runtime'
import { type Delivery, dueOf, numberOf, type ReadDeliveries, readOf } from './deliveries'

export type DeliveryReader = ChipReader<ReadDeliveries>

interface Arrival {
  orders: Delivery[]
  reader: DeliveryReader | undefined
  gps: string
  note: string
  /** What is asked where nothing speaks against it. */
  question?: string
}

const text = (key: string, values = {}) => t(`confirmSendWorkOrder.${key}`, values)
const url = '/storage/productChipWashingLog/ajax/checkLostChips'

/** Nothing while nothing is read, or nobody knows yet whose it is. */
export function readBy(
  reader: DeliveryReader | undefined,
  orders: Delivery[],
): string[] | undefined {
  const stage = reader?.stage
  return stage?.is === 'known' ? readOf(orders, stage.found) : undefined
}

/** What is only read is read again at the door; nobody has to be asked before leaving it. */
export const isDescribed = ({ note, photos }: { note: string; photos: string[] }): boolean =>
  !!note || photos.length > 0

/** Pieces that aren't read count as lost, so that has to be seen before. */
export function arrivedView(
  orders: Delivery[],
  reader: DeliveryReader | undefined,
): TemplateResult | undefined {
  const [read, due] = [readBy(reader, orders)?.length, dueOf(orders)]
  if (read === undefined) return undefined
  return html`<small>${text('txtRead')}</small>
    <b class=${read === due ? nothing : 'bad'}>${read} / ${due}</b>`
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
  const read = readBy(reader, orders)
  const missing = read?.length ? Math.max(0, dueOf(orders) - read.length) : 0
  const agrees = () => {
    const doubt = doubtAbout(orders, read)
    if (doubt && read) return isSure(doubt, reader!)
    const asked = doubt ?? question
    return !asked || confirm(asked, { title: t('common.msgTitle') })
  }
  // What is read behind the question would stand on the screen, and count as lost.
  if (!reader?.fault) reader?.rest(true)
  const saved = await save<Record<string, number> | undefined>({
    url,
    button,
    // Pieces that aren't read yet would count as lost.
    check: () => reader?.fault,
    data: async () =>
      (await agrees())
        ? {
            workOrderId: orders.map(numberOf).join(),
            // Without codes the server takes all pieces for arrived.
            chipIds: read?.join() ?? '',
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
  if (read?.length) await reader?.saved()
  return saved.data ? addAmounts(Object.values(saved.data)) : missing
}

function doubtAbout(orders: Delivery[], read: string[] | undefined): string | undefined {
  const due = dueOf(orders)
  if (read?.length) {
    const lost = due - read.length
    return lost > 0 ? text('msgMisses', { due, read: read.length, lost }) : undefined
  }
  // Where a part has arrived before, all that was missing then would count as found.
  if (orders.some(({ orderState }) => isCode(orderState, 1))) return text('msgFound', { due })
  return read && text('msgNoneRead', { due })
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

async function latest(order: Delivery): Promise<Delivery> {
  const { orderId } = order
  const answer = await askAside<Delivery>(workOrderCall('loadMainWorkOrderInfo'), { orderId })
  return answer?.data ?? order
}

/** What is missing may only not have been read yet: scanned while the phone was locked, say. */
const isSure = (doubt: string, reader: DeliveryReader): Promise<boolean> =>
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
