// A hotel's own list of what was collected from it and delivered to it, where it pays several orders at once.

import { choiceRow, chosenRow, dateRangeRow, pickDeptInto } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { phoneButton } from '#blocks/record'
import type { CusRef } from '#business/companies'
import {
  canBePaid,
  feeOf,
  isBilled,
  isCollection,
  kindTag,
  orderDay,
  owed,
  paymentTag,
  piecesOf,
  sourceTypeName,
  washingTypeName,
} from '#business/workOrders'
import {
  batchPayment,
  orderKey,
  orderTypeRow,
  payOnline,
  type WorkOrderRow,
  workOrderWatch,
} from '#business/workOrders/list'
import { html, nothing, type TemplateResult, until } from '#kit'
import {
  askDepts,
  byId,
  comma,
  getComId,
  getLoginInfo,
  hasRole,
  initWindowReady,
  isCode,
  managers,
  rowsOf,
  t,
} from '#runtime'
import { canPayOnline } from '#runtime/services'

/** `check…` is the customer's own confirmation here. */
type Order = WorkOrderRow & Pick<CusRef, 'billWorkOrderType'> & { checkUserId: number }

initWindowReady({ plusReady })

function plusReady() {
  const seesFees = hasRole(getLoginInfo().roles, managers)
  const watchPayments = workOrderWatch(
    () => list.records,
    () => list.redraw(),
  )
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
    onAnswer({ data }) {
      watchPayments()
      if (!canPayOnline() && rowsOf<Order>(data).some(canBePaid))
        byId('payElsewhere').hidden = false
    },
    agreedTo: owed,
    ticks: canPayOnline()
      ? batchPayment({
          texts: {
            begin: t('listWorkOrderInfo.btnBatchPay'),
            title: t('listWorkOrderInfo.dlgPayTitle'),
            pay: t('listWorkOrderInfo.btnSavePay'),
            cancel: t('listWorkOrderInfo.btnCancelPay'),
            nothingTicked: t('listWorkOrderInfo.msgNothingToPay'),
          },
          pay: payOnline,
          list: () => list,
        })
      : undefined,
  })
}

/** When it was and what it was stand first; most hotels have one washing company, whose name tells little. */
function row(order: Order, seesFees: boolean): TemplateResult {
  const minute = (time: unknown) => String(time ?? '').slice(5, 16)
  const day = minute(orderDay(order))
  const time = minute(order.createTime)
  const isGet = isCollection(order)
  const main = order.assistList?.[0]
  const staff = (order.assistList ?? []).map(({ nickname }) => nickname).join(comma('、'))
  return html`<div>
      <h2>${day} ${kindTag(order)}</h2>
      <p>${time.startsWith(day) ? time.slice(6) : time} ${isGet ? nothing : order.orderStateName} ${staff}</p>
      ${
        isGet
          ? html`<p>
              <span class=${isCode(order.sourceType, 4) ? 'bad' : ''}>${sourceTypeName(order)}</span>
              · ${washingTypeName(order)}
            </p>`
          : nothing
      }
      <p>${order.comName}${order.cusDeptName ? ` · ${order.cusDeptName}` : nothing}</p>
      ${
        order.checkUserId > 0
          ? html`<p>
              ${t('listWorkOrderInfo.txtConfirmed')} ${order.checkNickname} ${minute(order.checkTime)}
            </p>`
          : nothing
      }
    </div>
    <div class="side">
      <p class="amount">${piecesOf(order)}</p>
      ${
        seesFees && isBilled(order, order)
          ? html`<p class="amount">${feeOf(order)}</p>
              ${paymentTag(order)}`
          : nothing
      }
    </div>
    ${phoneButton(main?.loginName, main?.nickname)}`
}

/** Departments of the hotel, unless it has none: they see only some of its orders. */
function deptRow(): TemplateResult {
  const place = { comId: getComId() }
  const fields = { key: 'cusDeptId', name: 'cusDeptPicker' }
  const row = chosenRow({
    ...fields,
    label: t('listWorkOrderInfo.lblSubmitDept'),
    open: () => pickDeptInto(fields, place),
  })
  const hasNone = askDepts(place).then((answer) => answer && !answer.data?.length)
  return html`<div id="cusDeptBox" ?hidden=${until(hasNone, true)}>${row}</div>`
}
