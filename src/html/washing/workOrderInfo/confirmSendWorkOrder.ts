// At the customer's door: the linen is read, or an order's number scanned, and the delivery is confirmed.
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { hasArrived, qtyToArrive, rememberForm, type SubmitOrder } from '#business/workOrders'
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

const text = (key: string, values = {}) => t(`confirmSendWorkOrder.${key}`, values)
const note = byId<HTMLTextAreaElement>('note')

let reader: ChipReader<Answer>
let gps = ''
/** The number of the order on the screen, when it was scanned rather than found by its pieces. */
let scanned: string | undefined
let search: Promise<Answer | undefined> | undefined
/** What a confirmation would be about: the orders on the screen. */
let shown: WorkOrderRow[] = []
let answer: OrderAnswer | undefined
/** Numbers of orders: those ticked, until all is cleared, and those that the pieces under the reader belong to. */
const ticked = new Set<string>()
let read: string[] = []
/** Numbers of the orders that note and photos belong to. */
let described: string[] = []
const unsaved = new Unsaved(draft)

initWindowReady({ plusReady })

function plusReady() {
  rememberForm('byChips')
  reader = new ChipReader('reader', {
    onRead: () => find(undefined),
    lookUp: (codes) => ask('loadByChipCodes', { codes: codes.join() }),
    onFound: take,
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
  byId('btnScan').onclick = () => scanBarcode((_type, orderId) => loadScanned(orderId))
  byId('formData').addEventListener('change', () => {
    if (shown.length) described = shown.map(numberOf)
    unsaved.keep()
  })
  if (unsaved.kept) restore(unsaved.kept)
}

// What was found

function clear() {
  ticked.clear()
  read = []
  find(undefined)
}

/** Nothing is shown until the answer has come. */
function find(orderId: string | undefined) {
  scanned = orderId
  if (search) hideProgress(search)
  show([])
  unsaved.keep()
}

const ask = (call: string, data: object) =>
  ajax({ url: `/washing/workOrderInfo/ajax/${call}`, type: 'post', data })

/** What the pieces under the reader belong to. */
function take(found: Answer) {
  read = [found.data ?? []].flat().map(numberOf)
  // An order's number was scanned meanwhile.
  if (scanned) drawButtons()
  else present(found)
}

async function loadScanned(orderId: string) {
  find(orderId)
  search = ask('loadMainWorkOrderInfo', { orderId })
  const found = await showProgress(search, t('common.txtLoading'))
  // Something else was read or scanned meanwhile.
  if (scanned !== orderId) return
  if (found) return present(found)
  show(
    [],
    stateBox('failed', undefined, () => loadScanned(orderId)),
  )
}

function present(found: Answer) {
  const fault = faultOf(found)
  if (fault) {
    show([])
    return alert(fault)
  }
  if (Array.isArray(found.data)) return show(found.data)
  answer = found as OrderAnswer
  const { deptName = '' } = sideRecord<{ deptName?: string }>(found, 'deptInfo') ?? {}
  answer.data.submitDeptName = deptName
  show([found.data])
}

/** Why there is nothing to confirm, if so. */
function faultOf({ state, message, data }: Answer): string | undefined {
  if (isCode(state, -1)) return message || text('msgNoOrder')
  if (scanned && isCode(state, 1)) return t('showWorkOrderInfo.msgOrderDeleted')
  if (!data || data.length === 0) return text('msgNoOrder')
  if (!Array.isArray(data) && hasArrived(data)) return text('msgHasSent')
  return undefined
}

function show(orders: WorkOrderRow[], otherwise?: TemplateResult) {
  shown = orders
  if (!orders.length) answer = undefined
  const numbers = orders.map(numberOf)
  // More pieces may have been read, of the same orders and of others.
  if (numbers.length && !described.some((number) => numbers.includes(number))) {
    if (described.length) forgetDescription()
    described = numbers
  }
  byId('formData').hidden = !numbers.length
  draw(otherwise)
}

function forgetDescription() {
  note.value = ''
  for (const photo of byId('photos').querySelectorAll('.btn-del-img')) photo.parentElement!.remove()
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
  if (!shown.length) return nothing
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
  const total = orders.reduce((sum, order) => sum + qtyToArrive(order), 0)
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

/** Somebody else may have been faster. */
const showAgain = () => (scanned ? loadScanned(scanned) : reader.lookUp())

async function saveData(orders: WorkOrderRow[], button: HTMLElement, question?: string) {
  // An order found by its number alone: what was read before belongs to others.
  const isUnread = !orders.some(isRead)
  const arrival = { orders, reader, isUnread, gps, note: note.value, question }
  const lost = await saveArrival(arrival, button, showAgain)
  if (lost === undefined) return
  unsaved.end()
  await alert(lost > 0 ? `${text('msgTagLost')}${lost}` : t('common.msgSaveSuccess'))
  location.reload()
}

// What a locked phone, or a thumb on the back key, must not lose

interface Draft {
  scanned: string | undefined
  ticked: string[]
  reading: ReadingDraft | undefined
  note: string
  photos: string[]
}

function draft(): Draft | undefined {
  const reading = reader?.draft
  if (!shown.length && !reading) return undefined
  return { scanned, ticked: [...ticked], reading, note: note.value, photos: takenPhotos() }
}

function restore(kept: Draft) {
  note.value = kept.note
  addPhotos(kept.photos)
  for (const order of kept.ticked) ticked.add(order)
  reader.restore(kept.reading)
  if (kept.scanned) loadScanned(kept.scanned)
}
