// What became of a customer's top-up. Opened for one that nobody has paid yet, it lets the customer pay first.
import { recordRow } from '#blocks/record'
import {
  amountDue,
  awaitsConfirmation,
  canBePaidHere,
  loadOrderInfo,
  type OrderInfo,
  underWayWatch,
} from '#business/payments'
import { isFirstVisit, payBar, payOnline } from '#business/payments/online'
import { html, render } from '#kit'
import {
  byId,
  initWindowReady,
  json2parameter,
  leaveTo,
  loadRecord,
  t,
  toFixed,
  UrlParam,
} from '#runtime'

const text = (key: string) => t(`topUpResult.${key}`)

/** The balance that was topped up. */
const balanceOf = ({ receiveComId, receiveComName }: OrderInfo) =>
  `/html/pay/cusBalance.html?${json2parameter({ washingComId: receiveComId, washingComName: receiveComName })}`

initWindowReady({ plusReady })
// It can be paid on the screen of its bill, too.
window.addEventListener('reloadList', plusReady)

/**
 * Made once, outside plusReady, so that repeated runs share one watch. It stands below
 * initWindowReady, yet plusReady reaches it only after an await, when the module has been
 * evaluated.
 */
const watch = underWayWatch(plusReady)

/**
 * Runs at the start and again after a payment, on reloadList and from the watch. Each run loads
 * the order and draws everything anew, so no older state of it is kept.
 */
async function plusReady(): Promise<void> {
  const main = document.querySelector('main')!
  const data = { orderId: UrlParam.param('orderId') }
  const answer = await loadRecord<OrderInfo>(main, loadOrderInfo, data, plusReady)
  if (!answer) return
  const order = answer.data
  render(view(order), main)
  const footer = byId('footerNav')
  // The buttons have to be drawn before pay is called, which looks for .btn-pay in the page.
  render(buttons(order), footer)
  footer.hidden = false
  const isFirst = isFirstVisit()
  // A payment that awaits confirmation is only watched, never begun a second time. Otherwise the
  // payment starts by itself, but just on the first visit; later runs leave it to the button.
  if (awaitsConfirmation(order)) watch({ bill: [order.orderId] })
  else if (isFirst && canBePaidHere(order)) await pay(order)
}

/**
 * Leaves for the balance only when payOnline ends with 'done'. After another outcome the customer
 * stays here, and without a pay button nothing happens.
 */
async function pay(order: OrderInfo) {
  const button = document.querySelector<HTMLElement>('.btn-pay')
  if (button && (await payOnline(order, button, { reload: plusReady })) === 'done') {
    leaveTo(balanceOf(order))
  }
}

function view(order: OrderInfo) {
  const isOpen = canBePaidHere(order)
  // A realPayAmount of 30 is shown as it is. With 0, or with undefined, which Number turns into
  // NaN, the amount due takes its place.
  const paid = toFixed(Number(order.realPayAmount) || amountDue(order), 2)
  // While the payment awaits confirmation, this wording replaces the state name that came with the
  // order.
  const state = awaitsConfirmation(order) ? t('common.txtPayConfirming') : order.payStateName
  return html`<section
      class="card"
      url="/html/order/orderInfo/showOrderInfo.html?orderId=${encodeURIComponent(order.orderId)}"
    >
      <h3>${text('pageTitle')}</h3>
      ${recordRow(text('lblRecordId'), order.refId)}
      ${recordRow(isOpen ? t('showOrderInfo.lblOrderAmountForPay') : text('lblPaid'), html`<span class="amount" id="paid">￥${paid}${text('txtYuan')}</span>`)}
      ${recordRow(t('showOrderInfo.lblPayStateName'), state)}
    </section>`
}

const buttons = (order: OrderInfo) =>
  html`<button type="button" class="btn" @click=${() => leaveTo(balanceOf(order))}>
      ${text('btnBalance')}
    </button>
    ${payBar(order, { reload: plusReady })}`
