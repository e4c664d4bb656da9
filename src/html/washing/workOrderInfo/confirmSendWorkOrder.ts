// At the customer's door: the linen is read, or an order's number scanned, and the delivery is confirmed.
import { addPhotos, clearPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import {
  deletionIn,
  hasArrived,
  rememberForm,
  type SubmitOrder,
  workOrderCall,
} from '#business/workOrders'
import {
  arrivedView,
  dueOf,
  isDescribed,
  latest,
  numberOf,
  outcome,
  saveArrival,
} from '#business/workOrders/arriving'
import { type WorkOrderRow, workOrderRow } from '#business/workOrders/list'
import {
  approvalNote,
  customerNote,
  type OrderAnswer,
  orderFacts,
  orderHead,
  orderLinesCard,
  photosCard,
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
import { type Answer, ajax, byId, initWindowReady, isCode, recordIn, t, Unsaved } from '#runtime'
import { scanBarcode } from '#runtime/services'

const text = (key: string, values = {}) => t(`confirmSendWorkOrder.${key}`, values)
const note = byId<HTMLTextAreaElement>('note')

let reader: ChipReader
let gps = ''
/** The number of the order on the screen, when it was scanned rather than found by its pieces. */
let scanned: string | undefined
let search: Promise<Answer | undefined> | undefined
/** What a confirmation would be about: the orders on the screen. */
let shown: WorkOrderRow[] = []
let answer: OrderAnswer | undefined
/** Numbers of orders, until all is cleared. */
const ticked = new Set<string>()
/** Numbers of the orders that note and photos belong to. */
let described: string[] = []
const unsaved = new Unsaved(draft, { isLoss: isDescribed })

initWindowReady({ plusReady })

function plusReady() {
  rememberForm('byChips')
  reader = new ChipReader('reader', {
    onRead: () => find(),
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
  // Without a reader there may be nothing to scan either.
  byId('otherWay').hidden = reader.isUsable
  byId('btnScan').onclick = () => scanBarcode((_type, orderId) => find(orderId))
  byId('formData').addEventListener('change', () => {
    if (shown.length) described = shown.map(numberOf)
    unsaved.keep()
  })
  if (unsaved.kept) restore(unsaved.kept)
}

// What was found

function clear() {
  ticked.clear()
  dropSearch()
  show([])
  unsaved.keep()
}

function dropSearch() {
  if (search) hideProgress(search)
  search = undefined
}

/** Looks for the order with a number, or else for those of the linen that is read. */
async function find(number?: string): Promise<unknown> {
  dropSearch()
  // Whoever scans a number means that order. What is read may belong to the one that is there.
  if (number) show([])
  unsaved.keep()
  const asked = number ? findByNumber(number) : findByLinen()
  search = asked
  const found = await showProgress(asked, t('common.txtLoading'))
  // Something else was read or scanned meanwhile.
  if (search !== asked) return
  if (!found) {
    const again = () => find(number)
    return shown.length ? undefined : show([], stateBox('failed', undefined, again))
  }
  const fault = faultOf(found, number)
  if (fault) return alert(fault)
  scanned = number
  present(found)
}

const findByNumber = (orderId: string) =>
  ajax({ url: workOrderCall('loadMainWorkOrderInfo'), type: 'post', data: { orderId } })

async function findByLinen(): Promise<Answer | undefined> {
  const data = { codes: reader.codes.join() }
  const found = await ajax({ url: workOrderCall('loadByChipCodes'), type: 'post', data })
  // Of several orders the server need only name the numbers.
  if (Array.isArray(found?.data)) found.data = await Promise.all(found.data.map(whole))
  return found
}

const whole = (order: WorkOrderRow) => (order.totalQty === undefined ? latest(order) : order)

/** Why there is nothing to confirm, if so. */
function faultOf(found: Answer, number?: string): string | undefined {
  const { state, message, data } = found
  if (isCode(state, -1)) return message || text('msgNoOrder')
  if (number && isCode(state, 1)) return deletionIn({ state })
  if (!recordIn(found)) return text('msgNoOrder')
  if (!Array.isArray(data) && hasArrived(data)) return text('msgHasSent')
  return undefined
}

function present(found: Answer) {
  answer = Array.isArray(found.data) ? undefined : (found as OrderAnswer)
  if (answer) {
    const { deptName = '' } = sideRecord<{ deptName?: string }>(found, 'deptInfo') ?? {}
    answer.data.submitDeptName = deptName
  }
  show([found.data].flat())
}

function show(orders: WorkOrderRow[], otherwise?: TemplateResult) {
  shown = orders
  if (!orders.length) answer = scanned = undefined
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
  clearPhotos()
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
  return html`<ul class="list card" id="ulWorkOrderListBox">${shown.map(row)}</ul>`
}

const isTicked = (order: WorkOrderRow) => ticked.has(numberOf(order))

/** What the large button confirms: the one order, or those of several that are ticked. */
const confirmed = () => (answer ? shown : shown.filter(isTicked))

function drawButtons() {
  const box = byId('batchSendBtnBox')
  const orders = confirmed()
  // Whose each piece is, the server knows: of some of the orders nobody here can tell how many are there.
  const read = orders.length === shown.length && arrivedView(orders, reader)
  box.hidden = !orders.length
  render(
    html`<p id="readQty">
        ${read || t('listWorkOrderInfo.txtPieces', { count: dueOf(orders) })}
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
  const arrival = { orders, reader, gps, note: note.value, question }
  const lost = await saveArrival(arrival, button)
  if (lost === undefined) return
  unsaved.end()
  await alert(outcome(lost, { all: t('common.msgSaveSuccess'), missing: text('msgTagLost') }))
  location.reload()
}

// What a locked phone, or a thumb on the back key, must not lose

interface Draft {
  scanned: string | undefined
  ticked: string[]
  reading: ReadingDraft | undefined
  note: string
  photos: string[]
  described: string[]
}

function draft(): Draft | undefined {
  const reading = reader?.draft
  if (!shown.length && !reading) return undefined
  const photos = takenPhotos()
  return { scanned, ticked: [...ticked], reading, note: note.value, photos, described }
}

function restore(kept: Draft) {
  note.value = kept.note
  addPhotos(kept.photos)
  described = kept.described
  for (const order of kept.ticked) ticked.add(order)
  reader.restore(kept.reading)
  if (kept.scanned || reader.codes.length) find(kept.scanned)
}
