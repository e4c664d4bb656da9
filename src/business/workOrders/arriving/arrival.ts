// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { asSeen, type DecidedBy } from '#blocks/decision'
import { takenPhotos } from '#blocks/photos'
import type { ChipReader } from '#blocks/reading'
import { qtyToArrive } from '#business/workOrders'
import { confirm, html, nothing, type TemplateResult } from '#kit'
import { save, t } from '#runtime'
import {
  type Arrived,
  arrivedOf,
  type Delivery,
  dueOf,
  numberOf,
  type ReadDeliveries,
  showAgain as showOrders,
  wasCounted,
} from './readDeliveries'

export type DeliveryReader = ChipReader<ReadDeliveries>

interface Arrival {
  orders: Delivery[]
  reader: DeliveryReader | undefined
  gps: string
  note: string
  /** What is asked in any case. */
  question?: string
}

const text = (key: string, values = {}) => t(`confirmSendWorkOrder.${key}`, values)

/** Nothing while nothing is read, or nobody knows yet whose it is. */
export function arrived(
  orders: Delivery[],
  reader: DeliveryReader | undefined,
): Arrived | undefined {
  const stage = reader?.stage
  return stage?.is === 'known' ? arrivedOf(orders, stage.found) : undefined
}

/** Pieces that aren't read count as lost, so that has to be seen before. */
export const arrivedCount = ({ due, read }: Arrived): TemplateResult =>
  html`<b class=${read === due ? nothing : 'bad'}>${read ?? '?'} / ${due}</b>`

export const arrivedView = (arrived: Arrived): TemplateResult =>
  html`<small>${text('txtRead')}</small> ${arrivedCount(arrived)}
    ${arrived.others ? html`<small>${text('txtOthers', { count: arrived.others })}</small>` : nothing}`

/** How far a delivery is. A colleague may have confirmed it, or a part of it. */
const toArrive: DecidedBy<Delivery> = (order) => {
  const { cusComName, totalQty, orderStateName } = order
  return {
    name: cusComName,
    content: [[t('common.lblQty'), totalQty]],
    progress: [
      [t('decision.lblState'), orderStateName],
      [text('lblToArrive'), qtyToArrive(order)],
    ],
  }
}

/**
 * Saves that deliveries have arrived. Answers how many of their pieces are lost; nothing when it wasn't saved. `showAgain`
 * is for when somebody else was faster.
 */
export async function saveArrival(
  arrival: Arrival,
  button: HTMLElement,
  showAgain: () => unknown,
): Promise<number | undefined> {
  const { orders, reader, gps, note } = arrival
  let codes: string[] = []
  const workOrderId = orders.map(numberOf).join()
  const saved = await save<Record<string, number> | undefined>({
    // What has arrived stays so, and the next count joins it. Whoever confirms again sees first how far the order is.
    url: '/storage/productChipWashingLog/ajax/checkLostChips',
    button,
    // Pieces that aren't read yet would count as lost.
    check: () => reader?.fault,
    async data() {
      const count = arrived(orders, reader)
      if (!(await isAgreed(arrival, count))) return undefined
      // Without codes the server takes all pieces for arrived: right where nobody has counted a single one of them.
      codes = count?.read === 0 && !wasCounted(orders) ? [] : (reader?.codes ?? [])
      return {
        workOrderId,
        chipIds: codes.join(),
        imgUrl: takenPhotos().join(),
        gps,
        note,
      }
    },
    async isAsSeen(wasTried) {
      const isSame = await asSeen(
        () => orders,
        toArrive,
        () => showOrders(orders),
      )(wasTried)
      if (!isSame) showAgain()
      return isSame
    },
    keepLocked: true,
    afterRefusal: showAgain,
  })
  if (!saved) return undefined
  if (codes.length) await reader?.clear()
  return Object.values(saved.data ?? {}).reduce((sum, count) => sum + Number(count), 0)
}

function isAgreed(
  { question, orders }: Arrival,
  count: Arrived | undefined,
): boolean | Promise<boolean> {
  const doubt = doubtAbout(orders, count)
  if (doubt.length) {
    return confirm(doubt, {
      ok: text('btnConfirm'),
      cancel: text('btnGoOnReading'),
      danger: true,
    })
  }
  // Confirmed without reading, all that was missing counts as found.
  const found = !count && wasCounted(orders) && text('msgFound', { due: dueOf(orders) })
  const asked = found || question
  return !asked || confirm(asked, { title: t('common.msgTitle') })
}

function doubtAbout(orders: Delivery[], count: Arrived | undefined): string[] {
  if (!count) return []
  const { due, read, others } = count
  if (read === undefined) return [text('msgUnsure', { due })]
  if (read === 0 && !wasCounted(orders)) return [text('msgOnlyOthers', { count: others })]
  if (read >= due) return []
  const misses = text('msgMisses', { due, read, lost: due - read })
  return others ? [misses, text('msgOthers', { count: others })] : [misses]
}
