// The lists in which a washing company's staff look through its work orders.

import { choiceRow, customerRow, dateRangeRow, pickerRow } from '#blocks/form'
import type { Deletion, ListScreenOptions, ListTab } from '#blocks/list'
import {
  isRewash,
  kindTag,
  orderName,
  orderTypeName,
  orderTypes,
  piecesText,
  type SubmitOrder,
  sourceTypeName,
  sourceTypes,
  type WorkOrderInfo,
  washingTypeName,
} from '#business/workOrders'
import { html, nothing, type TemplateResult } from '#kit'
import { comma, empty, t, UrlParam } from '#runtime'

/** An order in a list, with what was decided about its submission. */
export type WorkOrderRow = WorkOrderInfo &
  Pick<SubmitOrder, 'submitId' | 'checkState' | 'checkStateName' | 'checkTime' | 'workAmount'> & {
    checkNickname: string
  }

/** What a row is known by: an order that was submitted again can have two. */
export const orderKey = ({ orderId, submitId }: WorkOrderRow): string => `${orderId}/${submitId}`

/** A screen about one order, as `orderId` and `submitId` in its address tell. */
export const withOrder = (screen: string, { orderId, submitId }: WorkOrderRow): string =>
  `${screen}?orderId=${orderId}&submitId=${submitId ?? ''}`

/**
 * What a row tells of an order: whose, when, by whom, how many pieces, and how far it is.
 * `side` is for what matters more in a list than pieces and type, which then stand beside the time.
 */
export function workOrderRow(order: WorkOrderRow, side?: TemplateResult): TemplateResult {
  const time = String(order.createTime ?? '').slice(5, 16)
  const staff = (order.assistList ?? []).map(({ nickname }) => nickname).join(comma('、'))
  const type = isRewash(order) ? washingTypeName(order) : orderTypeName(order)
  const pieces = piecesText(order)
  return html`<div>
      <h2>${order.cusComName}${order.cusDeptName ? ` · ${order.cusDeptName}` : nothing}</h2>
      <p>
        ${time} · ${side ? html`<span class="unbroken">${type} ${pieces}</span>` : sourceTypeName(order)}
      </p>
      <p>${[staff, order.orderStateName, order.checkStateName].filter(Boolean).join(' · ')}</p>
    </div>
    <div class="side">
      ${side ?? html`<p class="amount">${pieces}</p>${kindTag(order)}`}
    </div>`
}

export const orderTypeRow = (): TemplateResult =>
  choiceRow({
    name: 'orderType',
    label: t('listWorkOrderInfo.lblOrderType'),
    all: t('common.optAllType'),
    choices: orderTypes(),
  })

export const sourceTypeRow = (): TemplateResult =>
  choiceRow({
    name: 'sourceType',
    label: t('listWorkOrderInfo.lblSourceType'),
    all: t('listWorkOrderInfo.optAllSource'),
    choices: sourceTypes(),
  })

/** Who collected or delivered. */
export const workerRow = (): TemplateResult =>
  pickerRow({
    kind: 'staff',
    label: t('listUnpaidWorkOrderInfo.lblWorker'),
    key: 'workStaffId',
    name: 'staffPicker',
  })

/** Pending and done: by the approval of the order's submission. */
export const approvalTabs = (): ListTab[] => [
  {
    text: t('listWorkOrderInfo.tabPending'),
    params: { checkState: 0 },
    badge: 'uncheckWorkOrderCount',
    name: 'UnCheck',
  },
  { text: t('listWorkOrderInfo.tabDone'), params: { checkState: 1 }, name: 'Checked' },
]

/**
 * Everything that the staff's lists have in common. The address that opened the list can narrow it:
 * its dates stand fixed, its customer and order type can be changed.
 */
export function staffOrderList(fixed: Record<string, unknown>): ListScreenOptions<WorkOrderRow> {
  const address = UrlParam.texts()
  const { cusComId, cusComName, orderType } = address
  return {
    url: '/washing/workOrderInfo/ajax/loadWorkOrderInfoList',
    params: ({ startDate, endDate, cusComId, orderType, sourceType }, tab) => ({
      ...(startDate || address.startDate ? { startDate } : {}),
      ...(endDate || address.startDate ? { endDate } : {}),
      ...tab.params,
      sourceType,
      cusComId: empty(cusComId),
      ...(orderType ? { orderType } : {}),
      ...fixed,
    }),
    presets: { cusComId, cusComName, orderType },
    queryTitle: t('listWorkOrderInfo.dlgTitle'),
    query: html`${dateRangeRow(address)} ${customerRow()} ${orderTypeRow()} ${sourceTypeRow()}`,
    row: workOrderRow,
    key: orderKey,
    open: (order) => withOrder('/html/washing/workOrderInfo/showWorkOrderInfo.html', order),
    empty: t('listWorkOrderInfo.msgEmpty'),
  }
}

/** Takes an order back altogether. `more` is sent besides. */
export const cancellation = (more: object = {}): Deletion<WorkOrderRow> => ({
  url: '/washing/workOrderInfo/ajax/updateState',
  about: orderName,
  data: ({ orderId }) => ({ orderId, ...more }),
  text: t('listWorkOrderInfo.btnCancelOrder'),
  css: 'btn-cancel',
  question: t('listWorkOrderInfo.msgConfirmDelete'),
  yes: t('listWorkOrderInfo.btnCancelOrder'),
  no: t('listWorkOrderInfo.btnKeepOrder'),
  done: t('listWorkOrderInfo.msgDeleteSuccess'),
})
