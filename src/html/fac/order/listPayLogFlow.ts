// All payments for supply orders, with their sum in the title.
import { dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { PayLogFlow } from '#business/supplyOrders'
import { addressDates } from '#business/supplyOrders/list'
import { html, setTitle } from '#kit'
import { initWindowReady, isCode, t, toFixed } from '#runtime'

const text = (key: string) => t(`payLogFlow.${key}`)
const money = (amount: unknown) => toFixed(Number(amount) || 0, 2)

function row({ orderId, orderInfo, payPlan, ...payment }: PayLogFlow) {
  const number = isCode(payPlan?.planNo, 0)
    ? text('txtFirst')
    : `${payPlan?.planNo}/${orderInfo?.monthCount}`
  const penalty = Number(payPlan?.overdueInterest)
  return html`<div>
      <h3>${orderInfo?.comName}</h3>
      <p>${text('lblOrderId')}：${orderId}</p>
      <p>${text('lblOrderDate')}：${String(orderInfo?.createTime ?? '').split(' ')[0]}</p>
      <p>${text('lblOrderTotal')}：${money(orderInfo?.totalAmount)}</p>
      <p>${text('lblPlanDate')}：${payPlan?.planDate}</p>
      <p>${text('lblPlanNo')}：${number}</p>
      <p>
        ${text('lblPlanAmount')}：${money(payPlan?.planAmount)}
        ${penalty ? html`${text('lblPenalty')}：${money(penalty)}` : ''}
      </p>
      <p>${text('lblPayTime')}：${payment.createTime}</p>
    </div>
    <div class="side">
      <p class="amount">${money(payment.repayAmount)}</p>
      <p>${payment.payTypeName}</p>
    </div>`
}

const viewOf = ({ orderId, orderInfo }: PayLogFlow) => {
  const screen = isCode(orderInfo?.orderType, 1) ? 'showRentOrderInfo' : 'showOrderInfo'
  return `/html/fac/order/${screen}.html?id=${orderId}`
}

initWindowReady({
  plusReady() {
    new ListScreen<PayLogFlow>({
      url: '/fac/facOrderPayLog/loadPayLogFlowList',
      presets: addressDates(),
      queryTitle: t('listFacOrder.dlgQueryTitle'),
      query: dateRangeRow({ isWhole: true }),
      row,
      open: viewOf,
      empty: text('txtNone'),
      onAnswer({ data }) {
        const total = Number(data?.countData?.repay_amount)
        setTitle(text('pageTitle') + (total ? ` (${text('txtTotal')}：${money(total)})` : ''))
      },
    })
  },
})
