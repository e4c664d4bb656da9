// One submitted work order for whoever decides on it. What differs from what was expected stands at the top, the
// decision under the thumb.

import { asSeen } from '#blocks/decision'
import {
  arriveTime,
  isByHand,
  missingQty,
  realQty,
  type SubmitOrder,
  shownLog,
  type WorkOrderInfo,
  type WorkOrderStaff,
  workOrderCall,
} from '#business/workOrders'
import {
  approvalNote,
  countsOf,
  customerNote,
  decide,
  decisionIn,
  type OrderAnswer,
  type OrderViewOptions,
  orderFacts,
  orderHead,
  orderLinesCard,
  orderLogCard,
  photosCard,
  sideRecord,
} from '#business/workOrders/view'
import { alert, html, nothing, openSheet, render, stateBox, toast } from '#kit'
import {
  askAside,
  byId,
  getLoginInfo,
  goBack,
  initWindowReady,
  isCode,
  isOk,
  isWeiXin,
  load,
  requestQuietly,
  t,
  tellNewsFromHere,
  UrlParam,
} from '#runtime'
import { initWeixin } from '#runtime/services'
import './checkWorkOrderInfo.css'

// `plusReady` is hoisted, but the constants below are not set yet at this point. The callback
// therefore has to run after the module has been evaluated.
initWindowReady({ plusReady })

const call = workOrderCall('loadWorkOrderInfoForCheck')
const submitId = UrlParam.param('submitId') ?? ''
/** As it stands on the screen. */
let shown: OrderAnswer
const main = document.querySelector('main')!
const controls = byId<HTMLFormElement>('btnCheckOrder')
const note = byId<HTMLInputElement>('checkNote')
const buttons = [...controls.querySelectorAll<HTMLElement>('.btn-check')]

async function plusReady() {
  if (isWeiXin()) initWeixin()
  // The controls are a form, and a submit, for instance by Enter in the note, would load the page
  // anew.
  controls.onsubmit = (event) => event.preventDefault()
  for (const button of buttons) {
    // The `data` attribute decides: "1" becomes 1, while "0", a missing attribute or text that is
    // no number becomes 0.
    button.onclick = () => saveCheck(Number(button.getAttribute('data')) ? 1 : 0)
  }
  await reloadData()
}

/**
 * Also serves as the retry of the failed states and as the step after a decision or its refusal.
 * It tells four outcomes apart: a text instead of an answer, success without a record, a refusal,
 * and an order to show.
 */
async function reloadData() {
  const { msgRefId = '', messageType = '' } = UrlParam.texts()
  // Hidden before the request, so nothing can be decided while loading or after a failure; only
  // `show` brings the controls back.
  controls.hidden = true
  render(stateBox('loading'), main)
  const asks = { submitId, msgRefId, messageType }
  const answer = await requestQuietly<WorkOrderInfo>(call, asks, { takesRefusals: true })
  if (typeof answer === 'string') {
    render(stateBox('failed', answer, reloadData), main)
  } else if (isOk(answer) && !answer.data) {
    render(stateBox('failed', t('common.msgNoRecord'), reloadData), main)
  } else if (!isOk(answer)) {
    // The list behind may still show it.
    tellNewsFromHere()
    render(stateBox('failed', answer.message, reloadData), main)
    await alert(answer.message ?? '')
    // Only after the message is dismissed, as leaving at once would take it off the screen unread.
    goBack()
  } else {
    show(answer)
  }
}

/** What was written by hand is compared with the photo of the paper. */
function show(answer: OrderAnswer) {
  // `saveCheck` compares against this, so it has to change together with what is rendered.
  shown = answer
  const order = answer.data
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  const options: OrderViewOptions = {
    reader: 'approver',
    roles: getLoginInfo().roles,
    staff: workersOf(submit),
  }
  // The compare button appears only where the scanned quantity differs from the real one. Photos
  // come before the lines of a handwritten order and after those of others.
  render(
    html`${orderHead(order)} ${approvalNote(submit)}
      ${isByHand(order) ? photosCard(order) : nothing} ${orderLinesCard(order, options)}
      ${isCode(order.scanedQty, realQty(order)) ? nothing : compareButton(order)}
      ${isByHand(order) ? nothing : photosCard(order)} ${orderFacts(answer, options)} ${customerNote(submit)}
      ${orderLogCard(order, options)}`,
    main,
  )
  // Shown only with the right to check and while nothing is decided: a `checkState` of 1 hides
  // them, 0 does not. Neither does a missing one, since Number(undefined) is NaN and NaN > 0 is
  // false.
  controls.hidden =
    !isCode(sideRecord(answer, 'hasCheckRight'), 1) || Number(submit?.checkState) > 0
}

/**
 * Only the first entry can pass on its full `staffInfo`. Later ones, or a first one without it,
 * are reduced to their name with `staffId` 0: of two workers with full records, the second still
 * keeps just the name.
 */
const workersOf = (submit?: SubmitOrder): WorkOrderStaff[] =>
  (submit?.staffList ?? []).map(({ staffInfo, staffName }, index) =>
    index || !staffInfo ? { staffId: 0, nickname: staffName, loginName: '' } : staffInfo,
  )

/**
 * `decide` gets the counts and decision on screen as a function, so they are read from `shown`
 * when it is called. `showAgain` is handed along to bring the screen up to date.
 */
async function saveCheck(checkState: 0 | 1) {
  const isSaved = await decide({
    call: 'saveCheckWorkResult',
    data: { submitId, checkState, checkNote: note.value, confirmFlag: 0 },
    isAsSeen: asSeen(() => [...countsOf(shown.data), ...decisionIn(shown)], showAgain),
    question: checkState
      ? t('checkWorkOrderInfo.msgConfirmCheckAgree')
      : t('checkWorkOrderInfo.msgConfirmCheckDisAgree'),
    buttons,
    afterRefusal: reloadData,
  })
  if (!isSaved) return
  toast(t('checkWorkOrderInfo.msgCheckSuccess'), 'success')
  // Fetches the order again, so that the screen and its controls follow the state the server now
  // reports.
  reloadData()
}

async function showAgain() {
  const answer = await askAside<WorkOrderInfo>(call, { submitId })
  // Without a usable answer the order on screen stays as it was.
  if (answer?.data) show(answer)
}

// Chips that are in the order and not in what was counted, and the other way round

const compareButton = (order: WorkOrderInfo) =>
  html`<button
    type="button"
    class=${missingQty(order) ? 'btn btn-wide' : 'btn-quiet'}
    id="btnCompareChips"
    @click=${() => showCompareChips(order)}
  >${t('checkWorkOrderInfo.btnCompareChips')}</button>`

async function showCompareChips({ orderId, logList }: WorkOrderInfo) {
  const answer = await load<{ fileChips?: string[]; orderChips?: string[] }>(
    '/washing/workOrderInfo/compareOrderChips',
    { orderId, arriveTime: arriveTime(shownLog(logList, 'approver')) },
  )
  if (!answer) return
  const fileChips = answer.data?.fileChips ?? []
  const orderChips = answer.data?.orderChips ?? []
  // A message replaces the sheet only if both lists are empty; if just one is, `chips` leaves out
  // its heading.
  if (!fileChips.length && !orderChips.length) return alert(t('checkWorkOrderInfo.msgNoDiffChips'))
  const chips = (codes: string[], title: string) =>
    codes.length
      ? html`<h3>${title}</h3>
          ${codes.map(
            (code) =>
              html`<div
                class="row chip-code"
                url="/html/report/report/chips/showChipsFlowList.html?chipCode=${encodeURIComponent(code.trim())}"
              >
                <span>${code}</span>
              </div>`,
          )}`
      : nothing
  openSheet(
    html`<div id="dlgCompareChips">
      <p class="muted">${t('checkWorkOrderInfo.txtTapChip')}</p>
      ${chips(fileChips, t('checkWorkOrderInfo.txtFileChips', { count: fileChips.length }))}
      ${chips(orderChips, t('checkWorkOrderInfo.txtOrderChips', { count: orderChips.length }))}
    </div>`,
    { title: t('checkWorkOrderInfo.btnCompareChips') },
  )
}
