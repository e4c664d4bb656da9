// At the customer's door: the linen is read, or an order's number scanned, and the delivery is confirmed.
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { hasArrived, rememberForm, type SubmitOrder } from '#business/workOrders'
import { type WorkOrderRow, workOrderRow } from '#business/workOrders/list'
import {
  approvalNote,
  customerNote,
  type OrderAnswer,
  orderFacts,
  orderHead,
  orderLinesCard,
  photosCard,
  saveArrival,
  sideRecord,
} from '#business/workOrders/view'
import {
  alert,
  hideProgress,
  html,
  live,
  nothing,
  render,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import { type Answer, ajax, byId, initWindowReady, isCode, t, Unsaved } from '#runtime'
import { scanBarcode } from '#runtime/services'

/** What was looked up: an order by its number, or the orders that pieces belong to. */
type LookUp = { orderId: string } | { codes: string }

const text = (key: string, values = {}) => t(`confirmSendWorkOrder.${key}`, values)
const note = byId<HTMLTextAreaElement>('note')

let reader: ChipReader
let gps = ''
let last: LookUp | undefined
/** What a confirmation would be about: the orders on the screen. */
let shown: WorkOrderRow[] = []
let answer: OrderAnswer | undefined
/** Numbers of orders: those ticked, until all is cleared, and those that the pieces under the reader belong to. */
const ticked = new Set<string>()
let read: string[] = []
/** The orders that note and photos belong to. */
let described = ''
const unsaved = new Unsaved(draft)

initWindowReady({ plusReady })

function plusReady() {
  rememberForm('byChips')
  reader = new ChipReader('reader', {
    onRead: (codes) => reloadData({ codes: codes.join(',') }),
    onClear: clear,
    onChange: drawButtons,
    faultyText: (count) => text('msgTagError') + count,
  })
  photoRow('photos', {
    onPosition: (position) => {
      gps = position
    },
  })
  byId('btnScan').classList.toggle('btn-primary', !reader.isUsable)
  byId('btnScan').onclick = () => scanBarcode((_type, orderId) => reloadData({ orderId }))
  byId('formData').addEventListener('change', () => unsaved.keep())
  if (unsaved.kept) restore(unsaved.kept)
}

// What was found

function clear() {
  ticked.clear()
  read = []
  find(undefined)
}

/** Nothing is shown until the answer has come. */
function find(lookUp: LookUp | undefined) {
  last = lookUp
  hideProgress()
  show([])
  unsaved.keep()
}

async function reloadData(lookUp: LookUp) {
  find(lookUp)
  showProgress(t('common.txtLoading'))
  const call = 'codes' in lookUp ? 'loadByChipCodes' : 'loadMainWorkOrderInfo'
  const found = await ajax({
    url: `/washing/workOrderInfo/ajax/${call}`,
    type: 'post',
    data: lookUp,
  })
  if ('codes' in lookUp) read = [found?.data ?? []].flat().map(numberOf)
  // Something else was read or scanned meanwhile.
  if (last !== lookUp) return
  hideProgress()
  if (!found)
    return show(
      [],
      stateBox('failed', undefined, () => reloadData(lookUp)),
    )
  const fault = faultOf(found, lookUp)
  if (fault) return alert(fault)
  if (Array.isArray(found.data)) return show(found.data)
  answer = found as OrderAnswer
  const { deptName = '' } = sideRecord<{ deptName?: string }>(found, 'deptInfo') ?? {}
  answer.data.submitDeptName = deptName
  show([found.data])
}

/** Why there is nothing to confirm, if so. */
function faultOf({ state, message, data }: Answer, lookUp: LookUp): string | undefined {
  if (isCode(state, -1)) return message || text('msgNoOrder')
  if ('orderId' in lookUp && isCode(state, 1)) return t('showWorkOrderInfo.msgOrderDeleted')
  if (!data || data.length === 0) return text('msgNoOrder')
  if (!Array.isArray(data) && hasArrived(data)) return text('msgHasSent')
  return undefined
}

function show(orders: WorkOrderRow[], otherwise?: TemplateResult) {
  shown = orders
  if (!orders.length) answer = undefined
  const ids = orders.map(({ orderId }) => orderId).join(',')
  // More pieces may have been read of the same orders.
  if (ids && described && described !== ids) {
    note.value = ''
    for (const photo of byId('photos').querySelectorAll('.btn-del-img'))
      photo.parentElement!.remove()
  }
  described = ids || described
  byId('formData').hidden = !ids
  draw(otherwise)
}

function draw(otherwise?: TemplateResult) {
  render(otherwise ?? (answer ? oneOrder(answer) : severalOrders()), byId('found'))
  render(answer ? whatElse(answer) : nothing, byId('more'))
  drawButtons()
}

const options = { reader: 'deliverer', seesIncome: true } as const

const oneOrder = ({ data: order }: OrderAnswer) =>
  html`<div id="addOrderBox">${orderHead(order)} ${orderLinesCard(order, options)}</div>`

/** Below what is to be filled in. */
function whatElse(answer: OrderAnswer) {
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  return html`${orderFacts(answer, options)}
  ${answer.data.orderImage ? photosCard(answer.data) : nothing} ${approvalNote(submit)}
  ${customerNote(submit)}`
}

function severalOrders() {
  if (!shown.length) return html`${nothing}`
  const tick = (order: WorkOrderRow, { target }: Event) => {
    if ((target as HTMLInputElement).checked) ticked.add(numberOf(order))
    else ticked.delete(numberOf(order))
    drawButtons()
  }
  const row = (order: WorkOrderRow) => {
    const button = html`<button
      type="button"
      class="btn btn-small btn-detail"
      data=${order.orderId}
      @click=${({ currentTarget }: Event) =>
        saveData([order], currentTarget as HTMLElement, text('msgConfirmSave'))}
    >${text('btnConfirmOne')}</button>`
    return html`<li>
      <div class="list-item">
        <label class="tick"
          ><input
            type="checkbox"
            name="orderId"
            aria-label=${t('list.tick')}
            value=${order.orderId}
            .checked=${live(isTicked(order))}
            @change=${(event: Event) => tick(order, event)}
        /></label>
        ${workOrderRow(order, button)}
      </div>
    </li>`
  }
  return html`<ul class="list" id="ulWorkOrderListBox">${shown.map(row)}</ul>`
}

const numberOf = ({ orderId }: WorkOrderRow) => String(orderId)
const isTicked = (order: WorkOrderRow) => ticked.has(numberOf(order))
const isRead = (order: WorkOrderRow) => read.includes(numberOf(order))

/** What the large button confirms: the one order, or those of several that are ticked. */
const confirmed = () => (answer ? shown : shown.filter(isTicked))

/** Pieces of them that aren't read count as lost, so that has to be seen before. */
function drawButtons() {
  const box = byId('batchSendBtnBox')
  const orders = confirmed()
  box.hidden = !orders.length
  const total = orders.reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  // Whose pieces were read is known only when all of these orders are confirmed.
  const here = orders.length === shown.length && orders.some(isRead) ? reader.codes.length : 0
  const isShort = here > 0 && here < total
  render(
    html`<p class=${isShort ? 'bad' : ''} id="readQty">
        ${here ? html`<small>${text('txtRead')}</small><b>${here} / ${total}</b>` : t('listWorkOrderInfo.txtPieces', { count: total })}
      </p>
      <button
        type="button"
        class="btn btn-primary"
        id=${answer ? 'btnSaveConfirm' : 'btnBatchSend'}
        @click=${({ currentTarget }: Event) => saveData(orders, currentTarget as HTMLElement)}
      >${answer ? text('btnConfirm') : text('btnBatchSend', { count: orders.length })}</button>`,
    box,
  )
}

// Confirming

async function saveData(orders: WorkOrderRow[], button: HTMLElement, question?: string) {
  const isPart = orders.length < shown.length
  // An order found by its number alone: what was read before belongs to others.
  const isUnread = !orders.some(isRead)
  const arrival = { orders, isPart, reader, isUnread, gps, note: note.value, question }
  const lost = await saveArrival(arrival, button, () => last && reloadData(last))
  if (lost === undefined) return
  unsaved.end()
  await alert(lost > 0 ? `${text('msgTagLost')}${lost}` : t('common.msgSaveSuccess'))
  location.reload()
}

// What a locked phone, or a thumb on the back key, must not lose

interface Draft {
  last: LookUp | undefined
  ticked: string[]
  reading: ReadingDraft | undefined
  note: string
  photos: string[]
}

function draft(): Draft | undefined {
  const reading = reader?.draft
  if (!shown.length && !reading) return undefined
  return { last, ticked: [...ticked], reading, note: note.value, photos: takenPhotos() }
}

function restore(kept: Draft) {
  note.value = kept.note
  addPhotos(kept.photos)
  for (const order of kept.ticked) ticked.add(order)
  reader.restore(kept.reading)
  if (kept.last && 'orderId' in kept.last) reloadData(kept.last)
}
