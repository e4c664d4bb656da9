// Submitted work orders that wait for a manager's decision: looked at one by one, or decided in a batch.

import { areSame } from '#blocks/decision'
import { customerRow, dateRangeRow, FormSheet, noteField } from '#blocks/form'
import { given, ListScreen } from '#blocks/list'
import { figures } from '#blocks/record'
import { isDelivery, missingQty, orderName, orderTitle, workOrderCall } from '#business/workOrders'
import {
  approvalTabs,
  orderKey,
  orderTypeRow,
  sourceTypeRow,
  type WorkOrderRow,
  workerRow,
  workOrderRow,
} from '#business/workOrders/list'
import { countsOf, decide, decisionIn } from '#business/workOrders/view'
import { html, render, toast } from '#kit'
import { askAside, initWindowReady, t, UrlParam } from '#runtime'

// plusReady must not run before the module body is through: it assigns list and batch and puts
// sums into the sheet, and all three are declared below this call.
initWindowReady({ plusReady })

let list: ListScreen<WorkOrderRow>
/**
 * The orders that the batch sheet decides about. showSums replaces the array, and saveCheckSP
 * takes ids, count and check from it.
 */
let ticked: WorkOrderRow[] = []
let batch: FormSheet
/**
 * Put into the sheet's fields once; showSums renders into it again whenever the orders change, so
 * the sheet itself needn't be rebuilt.
 */
const sums = document.createElement('div')

function plusReady() {
  const deptFlag = UrlParam.param('deptFlag') ?? ''
  batch = new FormSheet({
    id: 'dlgApplyChange',
    title: t('listCheckWorkOrderInfo.btnBatchCheck'),
    fields: html`${sums}
      <div class="fields">
        ${noteField({ name: 'checkNote', label: t('checkWorkOrderInfo.lblLogCheckNote') })}
      </div>`,
    buttons: [
      {
        text: t('checkWorkOrderInfo.btnRefuse'),
        css: 'btn-check',
        data: 0,
        tap: () => saveCheckSP(0),
      },
      {
        text: t('checkWorkOrderInfo.btnAgree'),
        css: 'btn-check',
        data: 1,
        tap: () => saveCheckSP(1),
      },
    ],
  })
  list = new ListScreen<WorkOrderRow>({
    url: '/washing/workOrderInfo/ajax/loadCheckWorkOrderInfoList',
    key: orderKey,
    tabs: approvalTabs(),
    // Later keys win: orderType and sourceType stand after the tab's parameters and replace any of
    // the same name there, even when they are undefined.
    params: (query, tab) => {
      const { startDate, endDate, cusComId, workStaffId, orderType, sourceType } = query
      return {
        ...given({ startDate, endDate, cusComId, workStaffId }),
        deptFlag,
        ...tab.params,
        orderType,
        sourceType,
      }
    },
    query: html`${dateRangeRow({ isWhole: true })} ${customerRow()} ${workerRow()}
      ${orderTypeRow()} ${sourceTypeRow()}`,
    row,
    open: ({ submitId }) =>
      `/html/washing/workOrderInfo/checkWorkOrderInfo.html?submitId=${submitId}`,
    empty: t('listWorkOrderInfo.msgEmpty'),
    // The order's title goes before each label, so that the same count of two different orders can
    // be told apart.
    agreedTo: (order) =>
      countsOf(order).map(([label, count]) => [`${orderTitle(order)} ${label}`, count]),
    ticks: {
      name: 'WorkOrderInfo',
      value: ({ submitId }) => submitId,
      nothingTicked: t('listCheckWorkOrderInfo.msgNotSelectOrder'),
      actions: [
        {
          id: 'showdlgApplyChange',
          text: t('listCheckWorkOrderInfo.btnBatchCheck'),
          tap: showBatch,
        },
      ],
    },
    actions: (order) => [
      {
        text: t('checkWorkOrderInfo.btnRefuse'),
        css: 'btn-reject',
        danger: true,
        tap: (button) => refuse(order, button),
      },
    ],
  })
}

/** What didn't arrive. What was collected comes in pack by pack: the rest may still be in the wash. */
const isShort = (order: WorkOrderRow): boolean => isDelivery(order) && missingQty(order) > 0

/** Where pieces are missing, that is what matters most. */
function row(order: WorkOrderRow) {
  // Nothing missing gives the plain row. Otherwise a delivery that is short shows the count in red
  // with a minus, while a collection gets a neutral tag, since its rest may still come.
  const missing = missingQty(order)
  if (!missing) return workOrderRow(order)
  return workOrderRow(
    order,
    isShort(order)
      ? html`<p class="amount bad">−${missing}</p>
          <span class="tag tag-bad">${t('listCheckWorkOrderInfo.lblMissing')}</span>`
      : html`<span class="tag">${t('listCheckWorkOrderInfo.txtNotIn', { count: missing })}</span>`,
  )
}

function showBatch(orders: WorkOrderRow[]) {
  showSums(orders)
  batch.open()
}

/**
 * Sets the orders of the batch as well as drawing them. Three orders with a totalQty of 20, '15'
 * and undefined count as 3 orders and 35 pieces, as whatever isn't a number adds 0. A sum of 0 is
 * left out rather than shown. With no orders left the sheet is closed.
 */
function showSums(orders: WorkOrderRow[]) {
  ticked = orders
  if (!ticked.length) closeBatch()
  // The list need not tell how many pieces there are.
  const pieces = ticked.reduce((sum, { totalQty }) => sum + (Number(totalQty) || 0), 0)
  const short = ticked.filter(isShort).length
  render(
    figures([
      { label: t('listCheckWorkOrderInfo.lblOrders'), value: ticked.length },
      ...(pieces ? [{ label: t('listCheckWorkOrderInfo.lblPieces'), value: pieces }] : []),
      ...(short
        ? [{ label: t('listCheckWorkOrderInfo.lblShortOrders'), value: short, css: 'bad' }]
        : []),
    ]),
    sums,
  )
}

/**
 * The reset empties the note, which would otherwise go along with the next batch.
 */
function closeBatch() {
  batch.close()
  batch.form.reset()
}

/** Besides the counts: an order that the list has no more may have been refused by a colleague. */
const areAsSeen = (orders: WorkOrderRow[]) => async () => {
  // Has to come first: which orders are gone, and the new sums, are worked out from the records
  // that the list holds after this check. The comparison with ticked below holds for a batch,
  // which passes that very array, and not for refuse, which passes a new one; so a single refusal
  // leaves the sheet alone.
  const isSame = await list.asSeen(...orders)()
  const waiting = new Map(list.records.map((order) => [order.submitId, order]))
  const gone = orders.filter(({ submitId }) => !waiting.has(submitId))
  // The sheet tells what it decides about, too.
  if (orders === ticked) showSums(orders.flatMap(({ submitId }) => waiting.get(submitId) ?? []))
  const call = workOrderCall('loadWorkOrderInfoForCheck')
  // Each order that is gone is asked for by itself, all at the same time. An answer without data
  // adds no decision.
  const answers = await Promise.all(gone.map(({ submitId }) => askAside(call, { submitId })))
  const decisions = answers.flatMap((answer) => (answer?.data ? decisionIn(answer) : []))
  // areSame stands before isSame so that it runs even when the counts differ; the other way round,
  // a changed count would skip the colleagues' decisions.
  return (await areSame([], decisions)) && isSame
}

/**
 * Decides all ticked orders in one call, 0 to refuse and 1 to agree; the ids 12 and 15 go out as
 * "12,15". Both buttons of the sheet are found by their class btn-check, so the class has to stay
 * the same there and here.
 */
async function saveCheckSP(checkState: 0 | 1) {
  const isSaved = await decide({
    call: 'saveCheckWorkResults',
    data: {
      submitIds: ticked.map(({ submitId }) => submitId).join(','),
      checkState,
      checkNote: batch.values.checkNote ?? '',
      confirmFlag: 0,
    },
    isAsSeen: areAsSeen(ticked),
    question: checkState
      ? t('listCheckWorkOrderInfo.msgConfirmCheckAgree', { count: ticked.length })
      : t('listCheckWorkOrderInfo.msgConfirmCheckDisAgree', { count: ticked.length }),
    buttons: [...batch.form.querySelectorAll<HTMLElement>('.btn-check')],
    afterRefusal: list.refresh,
  })
  // Without a save, nothing is closed or unticked here.
  if (!isSaved) return
  closeBatch()
  list.untick()
  showDecided()
}

/**
 * Refuses a single order straight from its row. There is no sheet to write a note in, so a fixed
 * text is sent as the note.
 */
async function refuse(order: WorkOrderRow, button: HTMLElement) {
  const isSaved = await decide({
    call: 'saveCheckWorkResult',
    data: {
      submitId: order.submitId,
      checkState: 0,
      checkNote: t('listCheckWorkOrderInfo.txtRejected'),
    },
    isAsSeen: areAsSeen([order]),
    question: [t('listCheckWorkOrderInfo.msgReject'), orderName(order)],
    buttons: [button],
    afterRefusal: list.refresh,
  })
  if (isSaved) showDecided()
}

function showDecided() {
  toast(t('listCheckWorkOrderInfo.msgCheckSuccess'), 'success')
  list.refresh()
}
