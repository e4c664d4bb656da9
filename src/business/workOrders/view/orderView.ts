// One work order in view. Screens put it together from these pieces, each a function of what the server answered.

import { mapButton } from '#blocks/map'
import { photos } from '#blocks/photos'
import { figures, lineTable, phoneLink, recordRow } from '#blocks/record'
import type { CusRef } from '#business/companies'
import {
  countTitle,
  deletedTag,
  feeOf,
  isBilled,
  isByHand,
  isCollection,
  type OrderLine,
  orderDay,
  orderLines,
  type Reader,
  realQty,
  type SubmitOrder,
  secondCount,
  shownLog,
  showsAmounts,
  sourceTypeName,
  stageTag,
  typeTag,
  type WorkOrderInfo,
  type WorkOrderLog,
  type WorkOrderStaff,
  workerIncome,
} from '#business/workOrders'
import { html, nothing, openSheet, render, type TemplateResult } from '#kit'
import { type Answer, inBrackets, isZero, type ListPage, load, rowsOf, t } from '#runtime'
import './orderView.css'

type Shown = TemplateResult | typeof nothing

/** What a load of one order answers: related records stand beside it or among the extras. */
export interface OrderAnswer extends Answer<WorkOrderInfo> {
  rec?: SubmitOrder
  cusRef?: CusRef
}

export interface OrderViewOptions {
  reader?: Reader
  /** Of the signed-in user; they decide whether amounts are seen, unless it is told otherwise. */
  roles?: unknown
  seesFee?: boolean
  seesIncome?: boolean
  /** Who worked on it, where that isn't told by the order itself. */
  staff?: WorkOrderStaff[]
  /** How places are shown; on the map in a dialog unless told otherwise. */
  showPlace?: (gps: unknown) => void
  /** The dialog with the whole log shows what came with the order, or there is none. */
  wholeLog?: 'loaded' | 'none'
  /** A newer order has taken over what this one owed. */
  isSuperseded?: boolean
  /** Leaves out what was counted after reading chips. */
  hasNoCounts?: boolean
}

/** A side record of an answer, wherever the server put it. */
export const sideRecord = <T>(answer: Answer, name: string): T | undefined =>
  answer[name] ?? answer.extra?.[name]

/** The whole view in the order in which people look at it. */
export function orderView(answer: OrderAnswer, options: OrderViewOptions = {}): TemplateResult {
  const order = answer.data
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  const place = mapButton(order.gps, 'btnShowMap', options.showPlace)
  return html`${orderHead(order, { place })} ${orderLinesCard(order, options)}
    ${orderFacts(answer, options)} ${photosCard(order)} ${approvalNote(submit)}
    ${customerNote(submit)} ${orderLogCard(order, options)}`
}

interface OrderHeadOptions {
  /** Whose name stands at the top; the customer's unless told otherwise. */
  title?: string
  /** What stands at its right. */
  place?: Shown
}

export function orderHead(
  order: WorkOrderInfo,
  { title = order.cusComName, place = mapButton(order.gps, 'btnShowMap') }: OrderHeadOptions = {},
): TemplateResult {
  return html`<section class="card order-head">
    <div>
      <h2 id="cusComName">${title}</h2>
      ${order.cusDeptName ? html`<p id="cusDeptBox">${order.cusDeptName}</p>` : nothing}
    </div>
    <p>
      ${deletedTag(order)} ${typeTag(order)} ${stageTag(order)}
      <span class="muted" id="orderDate">${orderDay(order)}</span>
      ${place}
    </p>
  </section>`
}

/** Scanned, submitted, counted, and what is missing: only for orders that weren't counted by hand. */
function orderCounts(order: WorkOrderInfo, reader?: Reader): Shown {
  if (isByHand(order)) return nothing
  const real = realQty(order)
  let total = Number(order.totalQty) || 0
  // Whoever approves decides on what is there, not on what the reader missed.
  if (reader === 'approver' && order.workOrderDetailList?.length) total = Math.max(total, real)
  const scanned = isCollection(order) && Number(order.scanedQty)
  return figures(
    [
      ...(scanned ? [{ label: t('showWorkOrderInfo.lblScanQty'), value: scanned }] : []),
      { label: t('showWorkOrderInfo.lblSubmitQty'), value: total },
      { label: t('showWorkOrderInfo.lblRealQty'), value: real },
      {
        label: t('showWorkOrderInfo.lblDiffQty'),
        value: total - real,
        // While nobody has counted, nothing is missing.
        css: real && total > real ? 'bad' : '',
      },
    ],
    'detailCountBox',
  )
}

export function orderLinesCard(
  order: WorkOrderInfo,
  { reader, isSuperseded, hasNoCounts }: OrderViewOptions = {},
): TemplateResult {
  const second = secondCount(order, reader)
  const isCustomer = reader === 'customer'
  return html`<section class="card">
    ${isCustomer || reader === 'deliverer' || hasNoCounts ? nothing : orderCounts(order, reader)}
    ${lineTable<OrderLine>(
      orderLines(order, reader),
      [
        { title: t('common.thProduct'), value: (line) => line.productName },
        {
          title: countTitle(order, reader),
          css: 'cls-qty-label',
          kind: 'count',
          sum: isCustomer ? Number(order.totalQty) || 0 : true,
          value: (line) => line.getCount,
        },
        ...(second
          ? [
              {
                title: second.title,
                css: 'cls-owe-label',
                kind: 'count' as const,
                sum: true,
                value: (line: OrderLine) => (isSuperseded ? 0 : line.second),
              },
            ]
          : []),
      ],
      {
        id: 'ulListBox',
        css: (line) => (line.isUnknown ? 'unknown-line' : line.isShort ? 'short-line' : ''),
      },
    )}
  </section>`
}

/** The first is the main person, who can be called. */
export function staffNames(list: WorkOrderStaff[] | undefined): Shown {
  if (!list?.length) return nothing
  const [main, ...others] = list
  return html`${main!.nickname} ${
    main!.loginName ? html`(${phoneLink(main!.loginName)})` : nothing
  }${others.map(({ nickname }) => `, ${nickname}`)}`
}

export function orderFacts(answer: OrderAnswer, options: OrderViewOptions = {}): TemplateResult {
  const order = answer.data
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  const cusRef = sideRecord<CusRef>(answer, 'cusRef')
  const seesAmounts = showsAmounts(order, options.roles, options.reader)
  const { seesFee = seesAmounts && isBilled(order, cusRef), seesIncome = seesAmounts } = options
  const isOpen = !!submit && isZero(submit.checkState)
  const staff = staffNames(options.staff ?? order.assistList)
  return html`<section class="card">
    ${recordRow(t('showWorkOrderInfo.lblSubmiter'), staff, 'assistBox')}
    ${recordRow(t('showWorkOrderInfo.lblSubmitDept'), order.submitDeptName)}
    ${recordRow(t('showWorkOrderInfo.lblSourceType'), sourceTypeName(order))}
    ${recordRow(t('showWorkOrderInfo.lblCreateTime'), order.createTime)}
    ${recordRow(t('showWorkOrderInfo.lblNote'), order.note)}
    ${
      seesFee
        ? recordRow(t('showWorkOrderInfo.lblWashingAmount'), feeOf(order), 'washingAmountBox')
        : nothing
    }
    ${
      seesIncome
        ? recordRow(
            t(isOpen ? 'showWorkOrderInfo.lblStaffAmount' : 'showWorkOrderInfo.lblStaffIncome'),
            workerIncome(order, submit),
            'boxWorkAmount',
          )
        : nothing
    }
    ${
      Number(order.applyState) > 1
        ? recordRow(t('showWorkOrderInfo.lblApplyNote'), order.checkNote, 'applyCheckNoteBox')
        : nothing
    }
  </section>`
}

export const photosCard = ({ orderImage }: WorkOrderInfo): Shown => {
  const pictures = photos(orderImage)
  return html`<section class="card">
    <h3>${t('showWorkOrderInfo.lblImage')}</h3>
    ${pictures === nothing ? html`<p class="muted">${t('showWorkOrderInfo.txtNoImage')}</p>` : pictures}
  </section>`
}

/** Who decided on the submission; the system does it, too. */
export const deciderOf = ({ checkUserName }: SubmitOrder): string =>
  checkUserName || t('checkWorkOrderInfo.lblLogCheckSystemName')

/** Who decided on the submission, when and how. */
export function approvalNote(submit: SubmitOrder | undefined): Shown {
  if (!(Number(submit?.checkState) > 0)) return nothing
  const { checkDeptName, checkTime, checkStateName, checkNote } = submit!
  return html`<section class="card" id="checkNoteBox">
    <h3>${t('checkWorkOrderInfo.lblLogCheckTitle')}</h3>
    ${recordRow(t('checkWorkOrderInfo.lblLogCheckResult'), checkStateName)}
    ${recordRow(t('checkWorkOrderInfo.lblLogCheckUser'), deciderOf(submit!) + inBrackets(checkDeptName))}
    ${recordRow(t('checkWorkOrderInfo.lblLogCheckTime'), checkTime)}
    ${recordRow(t('checkWorkOrderInfo.lblLogCheckNote'), checkNote)}
  </section>`
}

/** What the customer said to the order. */
export function customerNote(submit: SubmitOrder | undefined): Shown {
  if (!submit?.cusCheckUserId) return nothing
  return html`<section class="card" id="cusCheckNoteBox">
    <h3>${t('checkWorkOrderInfo.lblLogCusTitle')}</h3>
    ${recordRow(t('checkWorkOrderInfo.lblLogCusUser'), submit.cusCheckUserName)}
    ${recordRow(t('checkWorkOrderInfo.lblLogCusTime'), submit.cusCheckTime)}
    ${recordRow(t('checkWorkOrderInfo.lblLogCusNote'), submit.cusCheckNote)}
  </section>`
}

/** Entries with their place, if it is known. */
const logEntries = (
  list: WorkOrderLog[] = [],
  id?: string,
  showPlace?: OrderViewOptions['showPlace'],
): TemplateResult =>
  html`<ol class="order-log" id=${id ?? nothing}>
    ${list.map(
      ({ createTime, gps, deptName, nickname, loginName, note }) =>
        html`<li>
          <p class="muted">${createTime} ${mapButton(gps, undefined, showPlace)}</p>
          <p>
            ${deptName} ${nickname}
            (${loginName ? phoneLink(loginName) : t('showWorkOrderInfo.lblSystemNickName')}) ${note}
          </p>
        </li>`,
    )}
  </ol>`

export function orderLogCard(
  order: WorkOrderInfo,
  { reader, showPlace, wholeLog }: OrderViewOptions = {},
): TemplateResult {
  return html`<section class="card">
    <h3 class="with-button">
      <span>${t('showWorkOrderInfo.lblLogTitle')}</span>
      ${
        reader === 'customer' || wholeLog === 'none'
          ? nothing
          : html`<button
              type="button"
              class="btn btn-small"
              id="btnShowLogDlg"
              @click=${() => (wholeLog ? openLog(order.logList) : showLogDlg(order))}
            >${t('showWorkOrderInfo.btnWholeLog')}</button>`
      }
    </h3>
    ${logEntries(shownLog(order.logList, reader), 'logBox', showPlace)}
  </section>`
}

/** The whole log, with what the order's own view leaves out; until it is there, what came with the order. */
async function showLogDlg({ orderId, logList }: WorkOrderInfo): Promise<void> {
  const { element } = openLog(logList)
  const answer = await load<ListPage<WorkOrderLog>>(
    '/washing/workOrderLog/ajax/loadWorkOrderLogList',
    {
      workOrderId: orderId,
      pageSize: -1,
    },
  )
  const entries = rowsOf(answer?.data)
  if (entries.length) render(logDialog(entries), element)
}

const logDialog = (list?: WorkOrderLog[]) =>
  html`<div id="dlgLog">${logEntries(list, 'logBoxForDlg')}</div>`

const openLog = (list?: WorkOrderLog[]) =>
  openSheet(logDialog(list), { title: t('showWorkOrderInfo.lblLogTitle') })
