// Linen that a hotel rents of its laundry together with the washing: the hotel pays in advance for the washing, the
// laundry books what has come in otherwise.
import { recordRow } from '#blocks/record'
import type { Field } from '#blocks/recordScreen'
import { isUnpaid } from '#business/payments'
import { type FacOrderPayPlan, FacPayState, isDue, takesMoney } from '#business/supplyOrders'
import {
  bookInstalment,
  contractRows,
  isSigned,
  orderRows,
  pay,
  payOnArrival,
  planOf,
  type ShownOrder,
  signContract,
  supplyOrderView,
} from '#business/supplyOrders/view'
import { html, nothing } from '#kit'
import {
  getComId,
  getLoginInfo,
  initWindowReady,
  isCode,
  isOwnCompany,
  isZero,
  money,
  openUrl,
  t,
} from '#runtime'

/**
 * Shows a rental to both of its sides, with the prepaid part on a card of its own and the
 * instalments below it. `prepaid` draws that card from the first instalment and lets the order's
 * own company book money on it, while `planOf` takes its lines and state names from `planLines`
 * and `stateName` and offers payment for what is due. `reload` is handed to booking and paying, so
 * that the view can be loaded again after them. Opening the order also runs `payOnArrival`.
 */
const text = (key: string) => t(`showFacOrder.${key}`)

/** What is paid in advance stands in the first instalment. */
function prepaid(reload: () => unknown): Field<ShownOrder> {
  // `read` calls this only once the instalment no longer counts as unpaid, which is why anything
  // other than partly paid can be named as paid. The amount is tested first: with 0 or no amount
  // there is nothing to pay, whatever the state says. For a partly paid one the server's own name
  // goes before the local text.
  const state = ({ payState, payStateName, planAmount }: FacOrderPayPlan) => {
    if (!Number(planAmount)) return text('txtNeedNotPay')
    return isCode(payState, FacPayState.Partly)
      ? payStateName || text('txtPayPart')
      : text('txtPayed')
  }
  return {
    label: '',
    look: 'card',
    // An order without instalments draws no card. The label stays empty because the card brings
    // its own caption.
    read(_, order) {
      const first = order.facOrderPayPlanList?.[0]
      if (!first) return nothing
      const isUntouched = isUnpaid(first)
      const book = () => bookInstalment(first, order, reload)
      // An untouched instalment shows its amount, any other its state, and the caption below
      // switches by the same flag. The booking button needs both an instalment that still takes
      // money and a user from the order's own company, so the customer doesn't see it.
      const value = html`${isUntouched ? money(first.planAmount) : state(first)}
        ${
          takesMoney(first, order) && isOwnCompany(order.comId)
            ? html`<button type="button" class="btn btn-small" id="btnManualPay" @click=${book}>
                ${text('btnManualPay')}
              </button>`
            : nothing
        }`
      return html`<section class="card">
        ${recordRow(text(isUntouched ? 'lblPrepaidFee' : 'lblPayState'), value)}
      </section>`
    },
  }
}

const planLines = ({
  planDate,
  planAmount,
  overdueInterest,
}: FacOrderPayPlan): [string, unknown][] => [
  [text('lblPlanDate'), planDate],
  [text('lblNeedPayAmount'), money(planAmount)],
  [
    text('lblOverdueInterest'),
    Number(overdueInterest) > 0 && html`<span class="bad">${money(overdueInterest)}</span>`,
  ],
]

/**
 * An unpaid instalment is named by the order: before signing it reads as not signed, afterwards as
 * not paid. Once money has come in, the server's name is used.
 */
const stateName = (plan: FacOrderPayPlan, order: ShownOrder) =>
  isUnpaid(plan) ? text(isSigned(order) ? 'txtNotPay' : 'txtNotSigned') : plan.payStateName

/**
 * The customer comes from the order, but the inviting company and staff member come from the
 * login, so the link names whoever taps the button.
 */
const invite = ({ cusComId }: ShownOrder) => {
  const query = new URLSearchParams({
    cusId: String(cusComId),
    comId: String(getComId()),
    stfid: String(getLoginInfo().staffId),
  })
  return openUrl(`/html/company/companyInfo/inviteCustomer.html?${query}`)
}

initWindowReady({
  plusReady() {
    supplyOrderView((reload) => ({
      fields: [
        orderRows.id(text('lblRentId')),
        orderRows.buyer(),
        orderRows.createTime(),
        orderRows.goods({ price: 'price' }),
        orderRows.totalQty(),
        orderRows.money(text('lblProductAmount'), ({ totalAmount }) => totalAmount),
        orderRows.money(text('lblPrepaidAmount'), ({ creditAmount }) => creditAmount),
        orderRows.money(text('lblMinWashing'), ({ minWashingAmount }) => minWashingAmount),
        prepaid(reload),
        planOf({
          title: text('lblPayInfo'),
          // Returns nothing on purpose, so that the instalments carry no heading of their own
          // under the shared title.
          heading: () => undefined,
          // The contract may be missing, so its presence is tested before its state is read.
          // Without a contract, or with state 0, the instalments stay hidden.
          when: ({ contract }) => !!contract && !isZero(contract.contractState),
          lines: planLines,
          stateName,
          withResult: true,
          steps: [pay({ reload, when: isDue })],
        }),
        ...orderRows.contact(),
      ],
      below: contractRows,
      actions: [
        signContract(),
        { text: text('btnInvite'), id: 'btnInvite', tap: (_, _button, order) => invite(order) },
      ],
      opened: (order) => payOnArrival(order, reload),
    }))
  },
})
