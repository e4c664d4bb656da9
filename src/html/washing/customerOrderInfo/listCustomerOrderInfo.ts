// A hotel's own list of what was collected from it and delivered to it, where it pays several orders at once.

import { choiceRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { CusRef } from '#business/companies'
import {
  feeOf,
  isBilled,
  isCollection,
  isRewash,
  rememberPaid,
  sourceTypeName,
  washingTypeName,
} from '#business/workOrders'
import {
  batchPayment,
  orderTypeRow,
  paymentTag,
  type WorkOrderRow,
} from '#business/workOrders/list'
import { staffNames } from '#business/workOrders/view'
import { html, nothing, render, type TemplateResult } from '#kit'
import {
  disableButton,
  enableButton,
  getComId,
  getLoginInfo,
  hasRole,
  initWindowReady,
  isButtonEnabled,
  isCode,
  loadDepts,
  managers,
  startPay,
  t,
} from '#runtime'

/** `check…` is the customer's own confirmation here. */
type Order = WorkOrderRow & Pick<CusRef, 'billWorkOrderType'> & { checkUserId: number }

initWindowReady({ plusReady })

/** Filled once the company is known to have departments. */
const cusDeptBox = document.createElement('div')
cusDeptBox.id = 'cusDeptBox'

function plusReady() {
  const seesFees = hasRole(getLoginInfo().roles, managers)
  const list = new ListScreen<Order>({
    url: '/washing/customerOrderInfo/ajax/loadCustomerOrderInfoList',
    params: ({ startDate, endDate, payState = '', orderType = '', cusDeptId = '' }) => ({
      ...(startDate && endDate ? { startDate, endDate } : {}),
      payState,
      orderType,
      cusDeptId,
    }),
    queryTitle: t('listWorkOrderInfo.dlgTitle'),
    query: html`${dateRangeRow({ isWhole: true })}
      ${orderTypeRow()} ${cusDeptBox}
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
    ticks: batchPayment({
      payText: t('listWorkOrderInfo.btnSavePay'),
      nothingTicked: t('listWorkOrderInfo.msgNothingToPay'),
      pay(payment, button, sheet) {
        if (!isButtonEnabled(button)) return
        disableButton(button)
        const showState = () => {
          enableButton(button)
          sheet.close()
          list.reload()
        }
        startPay(
          '/washing/customerOrderInfo/ajax/saveBatchPay',
          { ...payment },
          () => {
            rememberPaid(payment.orderIds.split(','))
            sheet.form.reset()
            showState()
          },
          // Without a connection the payer only has to tap once more.
          (failure) => (failure?.status === undefined ? showState() : enableButton(button)),
        )
      },
    }),
  })
  loadCustomerDeptList()
}

function row(order: Order, seesFees: boolean): TemplateResult {
  const isGet = isCollection(order)
  const type = isGet ? t('common.optGetType') : t('common.optSendType')
  const css = isRewash(order)
    ? 'tag-bad'
    : isGet
      ? 'tag-active'
      : isCode(order.orderState, 0)
        ? 'tag-wait'
        : 'tag-good'
  const minute = (time: string) => String(time ?? '').slice(5, 16)
  const day = minute(order.orderDate).slice(0, 5)
  const time = minute(order.createTime)
  const isSameDay = time.startsWith(day)
  return html`<div>
      <h3>${order.comName}${order.cusDeptName ? ` · ${order.cusDeptName}` : nothing}</h3>
      <p>
        <span class="tag ${css}">${isRewash(order) ? washingTypeName(order) : nothing}${type}</span>
        ${isSameDay ? time : day} ${isGet ? nothing : order.orderStateName}
      </p>
      ${
        isGet
          ? html`<p>
              <span class=${isCode(order.sourceType, 4) ? 'bad' : ''}>${sourceTypeName(order)}</span>
              · ${washingTypeName(order)}
            </p>`
          : nothing
      }
      <p>${isSameDay ? nothing : time} ${staffNames(order.assistList)}</p>
      ${
        order.checkUserId > 0
          ? html`<p>
              ${t('listWorkOrderInfo.txtConfirmed')} ${order.checkNickname} ${minute(order.checkTime)}
            </p>`
          : nothing
      }
    </div>
    <div class="side">
      <p class="amount">${t('listWorkOrderInfo.txtPieces', { count: order.totalQty })}</p>
      ${
        seesFees && isBilled(order, order)
          ? html`<p class="amount">${feeOf(order)}</p>
              ${paymentTag(order)}`
          : nothing
      }
    </div>`
}

/** Departments of the hotel, which see only some of its orders. */
async function loadCustomerDeptList() {
  const answer = await loadDepts({ comId: getComId() })
  const choices = answer?.data ?? []
  if (!choices.length) return
  const label = t('listWorkOrderInfo.lblSubmitDept')
  render(choiceRow({ name: 'cusDeptId', label, all: t('common.txtAll'), choices }), cusDeptBox)
}
