// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { asSeen, type DecidedBy } from '#blocks/decision'
import { takenPhotos } from '#blocks/photos'
import type { ChipReader } from '#blocks/reading'
import { orderName, qtyToArrive } from '#business/workOrders'
import { confirm, html, nothing, showProgress, type TemplateResult } from '#kit'
import { save, t } from '#runtime'
import {
  type Arrived,
  arrivedOf,
  type Delivery,
  dueOf,
  findLost,
  loadDeliveries,
  numberOf,
  type ReadDeliveries,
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

/** How many pieces are missing of what was confirmed; `unknown` where it is stored and nobody has told. */
type Lost = number | 'unknown'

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
export const arrivedCount = ({ due, newlyArrived }: Arrived): TemplateResult =>
  html`<b class=${newlyArrived === due ? nothing : 'bad'}>${newlyArrived ?? '?'} / ${due}</b>`

export const arrivedView = (arrived: Arrived): TemplateResult =>
  html`<small>${text('txtRead')}</small> ${arrivedCount(arrived)}
    ${arrived.others ? html`<small>${text('txtOthers', { count: arrived.others })}</small>` : nothing}`

/** How far a delivery is. A colleague may have confirmed it, or a part of it. */
const toArrive: DecidedBy<Delivery> = (order) => {
  const { totalQty, orderStateName } = order
  return {
    name: orderName(order),
    content: [[t('common.lblQty'), totalQty]],
    progress: [
      [t('decision.lblState'), orderStateName],
      [text('lblToArrive'), qtyToArrive(order)],
    ],
  }
}

/** All that was read is others' linen, and that says nothing of a delivery of which no piece was ever counted. */
const isOnlyOthers = (orders: Delivery[], count: Arrived | undefined): boolean =>
  count?.newlyArrived === 0 && !wasCounted(orders)

/** What the server counts by: the codes that were read, or the user's word that `everything` has arrived. */
function evidence(
  { orders, reader }: Arrival,
  count: Arrived | undefined,
): string[] | 'everything' {
  const codes = reader?.codes ?? []
  return codes.length && !isOnlyOthers(orders, count) ? codes : 'everything'
}

/** Saves that deliveries have arrived; nothing when it wasn't saved. `reload` shows how they stand when somebody was faster. */
export async function saveArrival(
  arrival: Arrival,
  button: HTMLElement,
  reload: () => unknown,
): Promise<Lost | undefined> {
  const { orders, reader, gps, note } = arrival
  const count = arrived(orders, reader)
  const counted = evidence(arrival, count)
  const workOrderId = orders.map(numberOf).join()
  /** What a try of one's own leaves to arrive; nothing where nobody can tell which pieces are theirs. */
  const leftOf = (order: Delivery): number | undefined => {
    if (counted === 'everything') return 0
    const read = arrived([order], reader)?.newlyArrived
    return read === undefined ? undefined : dueOf([order]) - read
  }
  const left = orders.map(leftOf)
  /** Any other number is what a colleague has counted. */
  const showAgain = async () =>
    (await loadDeliveries(orders, reload))?.map((found, index) => ({
      ...found,
      isOthers: 'over' in found || ![undefined, dueOf([found.now])].includes(left[index]),
    }))
  const isAsSeen = asSeen(() => orders, toArrive, showAgain)
  // What is read behind the question would stand on the screen, and count as lost.
  if (!reader?.fault) reader?.rest(true)
  const saved = await save<Record<string, number> | undefined>({
    // What has arrived stays so, and the next count joins it. Whoever confirms again sees first how far the order is.
    url: '/storage/productChipWashingLog/ajax/checkLostChips',
    button,
    // Pieces that aren't read yet would count as lost.
    check: () => reader?.fault,
    data: {
      workOrderId,
      // Without codes the server takes all pieces for arrived.
      chipIds: counted === 'everything' ? '' : counted.join(),
      imgUrl: takenPhotos().join(),
      gps,
      note,
    },
    // What is asked counts by how the orders stand, and takes its time.
    async isAsSeen(wasTried) {
      if (!(await isAsSeen(wasTried))) return false
      const agreed = isAgreed(arrival, count)
      return agreed === true || ((await agreed) && isAsSeen(wasTried))
    },
    keepLocked: true,
    afterRefusal: reload,
  })
  reader?.rest(false)
  if (!saved) return undefined
  if (counted !== 'everything') await reader?.saved()
  if (saved.data) return Object.values(saved.data).reduce((sum, count) => sum + Number(count), 0)
  // An earlier try was stored, and its answer is lost: the orders themselves know what it has come to.
  return (await showProgress(findLost(orders))) ?? 'unknown'
}

/** What the user reads then. */
export function outcome(lost: Lost, { all, missing }: { all: string; missing: string }): string {
  if (lost === 'unknown') return text('msgLostUnknown')
  return lost > 0 ? `${missing}${lost}` : all
}

function isAgreed(
  { question, orders, reader }: Arrival,
  count: Arrived | undefined,
): boolean | Promise<boolean> {
  const doubt = doubtAbout(orders, count)
  if (doubt.length) return isSure(doubt, reader)
  // Confirmed without reading, all that was missing counts as found.
  const found = !count && wasCounted(orders) && text('msgFound', { due: dueOf(orders) })
  const asked = found || question
  return !asked || confirm(asked, { title: t('common.msgTitle') })
}

/** What is missing may only not have been read yet: scanned while the phone was locked, say. */
async function isSure(doubt: string[], reader: DeliveryReader | undefined): Promise<boolean> {
  await reader?.lookForMore()
  return confirm([reader?.leftOutText ?? [], doubt].flat(), {
    ok: text('btnConfirm'),
    cancel: text('btnGoOnReading'),
    danger: true,
  })
}

function doubtAbout(orders: Delivery[], count: Arrived | undefined): string[] {
  if (!count) return []
  const { due, newlyArrived: read, others } = count
  if (read === undefined) return [text('msgUnsure', { due })]
  if (isOnlyOthers(orders, count)) return [text('msgOnlyOthers', { count: others })]
  if (read >= due) return []
  const misses = text('msgMisses', { due, read, lost: due - read })
  return others ? [misses, text('msgOthers', { count: others })] : [misses]
}
