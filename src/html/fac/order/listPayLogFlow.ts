// All payments for supply orders, with their sum in the title.
import { dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { PayLogFlow } from '#business/supplyOrders'
import { addressDates, orderDay } from '#business/supplyOrders/list'
import { html, nothing, setTitle } from '#kit'
import { fact, initWindowReady, isCode, isZero, money, t } from '#runtime'

/**
 * Once the window is ready, one list screen loads the payments and passes each through `row` for
 * its card and through `viewOf` for the page it opens. A payment may lack its order, and `row`
 * also allows for a missing plan: such parts are left out, while the payment's own time and amount
 * stay. The title is set from the sum that comes with each answer, not by adding up the rows.
 */
const text = (key: string) => t(`payLogFlow.${key}`)

/** The order may be gone. */
const numberOf = ({ payPlan, orderInfo }: PayLogFlow) =>
  isZero(payPlan.planNo)
    ? text('txtFirst')
    : [payPlan.planNo, orderInfo?.monthCount].filter(Boolean).join('/')

/**
 * `numberOf` reads `payPlan.planNo` without a check, so it may only be called inside the `payPlan`
 * branch. There, a `planNo` of 2 with a `monthCount` of 12 gives "2/12", and without the order
 * just "2". The penalty line needs a number other than zero: '0.00' or a missing value drops it.
 */
function row(payment: PayLogFlow) {
  const { orderId, orderInfo, payPlan } = payment
  const line = (key: string, value: unknown) => html`<p>${fact(text(key))}${value}</p>`
  return html`<div>
      <h3>${orderInfo?.comName}</h3>
      ${line('lblOrderId', orderId)}
      ${
        orderInfo
          ? html`${line('lblOrderDate', orderDay(orderInfo))}
              ${line('lblOrderTotal', money(orderInfo.totalAmount))}`
          : nothing
      }
      ${
        payPlan
          ? html`${line('lblPlanDate', payPlan.planDate)} ${line('lblPlanNo', numberOf(payment))}
              ${line('lblPlanAmount', money(payPlan.planAmount))}
              ${
                Number(payPlan.overdueInterest)
                  ? line('lblPenalty', money(payPlan.overdueInterest))
                  : nothing
              }`
          : nothing
      }
      ${line('lblPayTime', payment.createTime)}
    </div>
    <div class="side">
      <p>${fact(text('lblPaid'))}<b class="amount">${money(payment.repayAmount)}</b></p>
      <p>${fact(text('lblPayType'), payment.payTypeName)}</p>
    </div>`
}

/**
 * The id comes from the payment itself, so the link doesn't depend on `orderInfo`, which only
 * decides between the two pages.
 */
const viewOf = ({ orderId, orderInfo }: PayLogFlow) => {
  const screen = isCode(orderInfo?.orderType, 1) ? 'showRentOrderInfo' : 'showOrderInfo'
  return `/html/fac/order/${screen}.html?id=${orderId}`
}

initWindowReady({
  plusReady() {
    new ListScreen<PayLogFlow>({
      url: '/fac/facOrderPayLog/loadPayLogFlowList',
      // Balance and WeChat pay parts of one instalment at one time.
      key: ({ orderId, payPlan, createTime, payTypeName, repayAmount }) =>
        [orderId, payPlan?.id, createTime, payTypeName, repayAmount].join('/'),
      presets: addressDates(),
      params: { startDate: '', endDate: '' },
      queryTitle: t('listFacOrder.dlgQueryTitle'),
      query: dateRangeRow({ isWhole: true }),
      row,
      open: viewOf,
      empty: text('txtNone'),
      onAnswer({ data }) {
        // A missing sum becomes NaN, which counts as false just like 0, so in both cases the title
        // gets an empty second text; '120.50' becomes 120.5 and is shown.
        const total = Number(data?.countData?.repay_amount)
        setTitle(text('pageTitle'), total ? fact(text('txtTotal'), money(total)) : '')
      },
    })
  },
})
