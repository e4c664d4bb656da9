// A hotel's own list of what was collected from it and delivered to it, where it pays several orders at once.

import { choiceRow, chosenRow, dateRangeRow, pickDeptInto } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { phoneButton } from '#blocks/record'
import type { CusRef } from '#business/companies'
import {
  feeOf,
  isBilled,
  isCollection,
  isRewash,
  orderDay,
  owed,
  paymentTag,
  sourceTypeName,
  stageTag,
  washingTypeName,
} from '#business/workOrders'
import {
  batchPayment,
  orderKey,
  orderTypeRow,
  payBatch,
  type WorkOrderRow,
  workOrderWatch,
} from '#business/workOrders/list'
import { html, nothing, type TemplateResult, until } from '#kit'
import {
  askDepts,
  comma,
  fact,
  getComId,
  getLoginInfo,
  hasRole,
  initWindowReady,
  isCode,
  managers,
  t,
} from '#runtime'

/** `check…` is the customer's own confirmation here. */
type Order = WorkOrderRow & Pick<CusRef, 'billWorkOrderType'> & { checkUserId: number }

initWindowReady({ plusReady })

function plusReady() {
  // Read once when the screen opens and handed to each row, as `row` stands outside this function
  // and can't see it.
  const seesFees = hasRole(getLoginInfo().roles, managers)
  // The type is written out because the options refer to `list` itself, and TypeScript can't infer
  // a type from an initializer that uses its own variable. For the same reason `list` is passed as
  // a function here: read directly, it would fail, as the constructor hasn't returned yet.
  const list: ListScreen<Order> = new ListScreen<Order>({
    url: '/washing/customerOrderInfo/ajax/loadCustomerOrderInfoList',
    key: orderKey,
    queryTitle: t('listWorkOrderInfo.dlgTitle'),
    query: html`${dateRangeRow({ isWhole: true })}
      ${orderTypeRow()} ${deptRow()}
      ${choiceRow({
        name: 'payState',
        label: t('listWorkOrderInfo.lblIfPay'),
        all: t('common.txtAll'),
        choices: [
          { value: 0, text: t('common.txtNotPay') },
          { value: 1, text: t('common.txtPayed') },
        ],
      })}`,
    row: (order) => row(order, seesFees),
    open: ({ orderId }) =>
      `/html/washing/customerOrderInfo/showCustomerOrderInfo.html?orderId=${orderId}`,
    empty: t('listWorkOrderInfo.msgEmpty'),
    onAnswer: workOrderWatch(() => list),
    agreedTo: owed,
    ticks: batchPayment({
      texts: {
        begin: t('listWorkOrderInfo.btnBatchPay'),
        title: t('listWorkOrderInfo.dlgPayTitle'),
        pay: t('listWorkOrderInfo.btnSavePay'),
        cancel: t('listWorkOrderInfo.btnCancelPay'),
        nothingTicked: t('listWorkOrderInfo.msgNothingToPay'),
      },
      pay: payBatch,
      list: () => list,
    }),
  })
}

/**
 * One card serves both directions. `isGet` chooses between the labels for collecting and
 * delivering, adds source and washing type to a collection, and leaves the stage tag to
 * deliveries.
 */
function row(order: Order, seesFees: boolean): TemplateResult {
  const isGet = isCollection(order)
  // The first of the staff is the one whose phone button stands below the card. Without any staff
  // both its name and its number are undefined.
  const main = order.assistList?.[0]
  // Empty when there is no staff, and the line for it is then left out.
  const staff = (order.assistList ?? []).map(({ nickname }) => nickname).join(comma('、'))
  const type = isGet
    ? t('listWorkOrderInfo.txtCollection', { washing: washingTypeName(order) })
    : t('common.optSendType')
  // Takes the last part of the key only: 'lblFee' is looked up as 'listWorkOrderInfo.lblFee'. The
  // class colours the value, not the label.
  const line = (label: string, value: unknown, css = '') =>
    html`<p>${fact(t(`listWorkOrderInfo.${label}`))}<span class=${css}>${value}</span></p>`
  // Missing parts of the heading are dropped before joining, so an order without a department
  // reads "company - type" with no doubled dash. The fee needs both a manager's role and a billed
  // order; the order is passed twice to isBilled since in this list it carries `billWorkOrderType`
  // itself. The confirmation lines need a `checkUserId` above 0, which a missing one isn't.
  return html`<div>
      <h2 class=${isRewash(order) ? 'bad' : ''}>
        ${[order.comName, order.cusDeptName, type].filter(Boolean).join(' - ')}
        ${isGet ? nothing : stageTag(order)}
      </h2>
      ${line('lblOrderDate', orderDay(order))}
      ${
        isGet
          ? html`${line('lblSource', sourceTypeName(order), isCode(order.sourceType, 4) ? 'bad' : '')}
            ${line('lblWashingType', washingTypeName(order))}`
          : nothing
      }
      ${line(isGet ? 'lblGetQty' : 'lblSendQty', order.totalQty ?? 0)}
      ${line(isGet ? 'lblGetTime' : 'lblSendTime', order.createTime)}
      ${staff ? line(isGet ? 'lblGetStaff' : 'lblSendStaff', staff) : nothing}
      ${
        seesFees && isBilled(order, order)
          ? line('lblFee', html`<b class="amount">${feeOf(order)}</b> ${paymentTag(order)}`)
          : nothing
      }
      ${
        order.checkUserId > 0
          ? html`${line('lblConfirmed', t('listWorkOrderInfo.txtConfirmed'))}
            ${line('lblConfirmer', order.checkNickname)} ${line('lblConfirmTime', order.checkTime)}`
          : nothing
      }
    </div>
    ${phoneButton(main?.loginName, main?.nickname)}`
}

/** Departments of the hotel, unless it has none: they see only some of its orders. */
function deptRow(): TemplateResult {
  // Used for the picker and for the question below, so that the row is shown or hidden by the same
  // departments that it would offer.
  const place = { comId: getComId() }
  // The row and the picker must get the same two names, as the picker puts its choice into the
  // fields that the row has made.
  const fields = { key: 'cusDeptId', name: 'cusDeptPicker' }
  const row = chosenRow({
    ...fields,
    label: t('listWorkOrderInfo.lblSubmitDept'),
    open: () => pickDeptInto(fields, place),
  })
  // True only if an answer came and lists no departments. An empty list gives true and hides the
  // row, three departments give false, and no answer at all gives a falsy value, so that the row
  // is shown rather than lost.
  const hasNone = askDepts(place).then((answer) => answer && !answer.data?.length)
  // `until` uses `true` while the question is open: the row starts hidden and appears once
  // departments are known, instead of flashing up where there are none.
  return html`<div id="cusDeptBox" ?hidden=${until(hasNone, true)}>${row}</div>`
}
