/*
 * Loads one order, draws it as a bill and offers the way to pay it in the footer. `billView` is
 * the entry, and its inner `show` does one whole round: from the address through `loadRecord` to
 * `view`, which puts together the head, the lines, the payments and the shares. The paying
 * callbacks in the options get `show` as `reload`, so what they do can be followed by a fresh
 * load. While a payment awaits confirmation, `watch` starts another round after 3 seconds; the
 * timer id `isWaiting` is the state that rounds share.
 */
import { recordRow } from '#blocks/record'
import {
  amountDue,
  amountOutstanding,
  awaitsConfirmation,
  canBePaidHere,
  loadOrderInfo,
  type OrderDetail,
  type OrderInfo,
  type OrderPayLog,
  type OrderShare,
  PayState,
  payTypeName,
} from '#business/payments'
import { isFirstVisit } from '#business/payments/online'
import { html, nothing, render, type TemplateResult } from '#kit'
import {
  type Answer,
  byId,
  dictName,
  isCode,
  isWasher,
  loadRecord,
  money,
  t,
  toFixed,
  UrlParam,
} from '#runtime'

const text = (key: string) => t(`showOrderInfo.${key}`)
const shownMoney = (value: unknown) => html`<span class="amount">${money(value)}</span>`

/**
 * When `pay` returns `nothing`, the footer is hidden and `autoPay` isn't called either.
 */
interface BillViewOptions {
  /** The button that pays, as things stand; `reload` shows the order anew. */
  pay: (order: OrderInfo, reload: () => unknown) => TemplateResult | typeof nothing
  /** Pays at once; asked for by the address. */
  autoPay: (order: OrderInfo, reload: () => unknown) => unknown
  /** What a tap on a line opens, if anything. */
  open: (order: OrderInfo, line: OrderDetail) => string | undefined
  /** Which payment states let the payments be seen, and with them who got a share. */
  showsPayments?: PayState[]
  /** The older view knows neither shares nor invoices, and shows prices as they come. */
  isPlain?: boolean
}

/**
 * Keeps a value within its own parameter: `a&b` becomes `a%26b`.
 */
const id = encodeURIComponent

/** Where the billed things are shown, by the kind of order. */
export const orderLinks = {
  statement: (order: OrderInfo) =>
    `/html/report/report/showReportCustomerDetail_customer.html?orderId=${id(order.orderId)}`,
  /** The washing company has a statement of its own. */
  statementFor: (order: OrderInfo, { productId }: OrderDetail) =>
    isWasher()
      ? `/html/report/report/showReportCustomerDetail_single.html?repId=${id(productId)}`
      : orderLinks.statement(order),
  // In such a line, `productId` is what the list takes as `billOrderId`.
  bookings: ({ productId }: OrderDetail) =>
    `/html/ota/otaBookOrderInfo/listOtaBookOrderInfo.html?billOrderId=${id(productId)}`,
  supplyOrder: ({ productId }: OrderDetail) =>
    `/html/fac/order/showOrderInfo.html?id=${id(productId)}`,
}

/**
 * The `sourceType` of lines whose price `line` shows with its sign turned.
 */
const bookings = 12

/**
 * With a `returnPayAmount` of 0 or none, `payAmount` is shown: 0 and 50 give 50.
 */
const payment = (log: OrderPayLog) => html`<li>
  ${recordRow(text('lblPayAmount'), shownMoney(log.returnPayAmount || log.payAmount))}
  ${recordRow(text('lblPayTime'), log.payTime)}
  ${recordRow(text('lblPayType'), payTypeName(log.payType))}
  ${recordRow(text('lblPayNickname'), log.nickname)}
</li>`

const share = (one: OrderShare) => html`<li>
  ${recordRow(text('lblShareType'), one.sharedMchTypeName)}
  ${recordRow(text('lblShareRatio'), `${one.shareRatio ?? 0}%`)}
  ${recordRow(text('lblShareAmount'), shownMoney(one.payedAmount))}
  ${recordRow(text('lblShareStaff'), one.staffName)}
  ${recordRow(text('lblShareStaff'), one.sharedMchName)}
  ${recordRow(
    text('lblShareFlag'),
    isCode(one.distributionFlag, 1)
      ? text('txtShared')
      : html`<span class="bad">${text('txtSharePaused')}</span>`,
  )}
</li>`

/**
 * A missing list and an empty one both give `nothing`, so no title stands over an empty card.
 * Callers can therefore pass the result of `?.map` as it is.
 */
const entries = (title: string, items: unknown[] | undefined, css = '') =>
  items?.length
    ? html`<section class="card ${css}"><h3>${title}</h3><ol>${items}</ol></section>`
    : nothing

function head(order: OrderInfo, { isPlain }: BillViewOptions) {
  const [first] = order.orderPayLogs ?? []
  // The plain view prefers what the first payment returned, unless that is 0 or missing. With 80
  // there and a `realPayAmount` of 100, it shows 80, and the other view 100.
  const paid = (isPlain && first?.returnPayAmount) || order.realPayAmount
  const isShared = !isPlain && isCode(order.shareFlag, 1)
  return html`<section class="card">
    ${recordRow(text('lblOrderTitle'), order.title)}
    ${recordRow(text('lblOrderId'), order.orderId)}
    ${recordRow(text('lblOrderTime'), order.orderTime)}
    ${recordRow(text('lblReceiveComName'), order.receiveComName)}
    ${recordRow(text('lblCusComName'), order.comName)}
    ${recordRow(text('lblOrderAmount'), shownMoney(order.orderAmount))}
    ${Number(order.interestAmount) > 0 ? recordRow(text('lblInterestAmount'), shownMoney(order.interestAmount)) : nothing}
    ${recordRow(text('lblOrderAmountForPay'), shownMoney(amountDue(order)), 'amountDue')}
    ${recordRow(text('lblRealPayAmount'), shownMoney(paid), 'amountPaid')}
    ${
      isCode(order.payState, PayState.Partly)
        ? recordRow(t('pay.lblOutstanding'), shownMoney(amountOutstanding(order)))
        : nothing
    }
    ${recordRow(text('lblOrderStateName'), order.orderStateName)}
    ${recordRow(text('lblPayStateName'), awaitsConfirmation(order) ? t('common.txtPayConfirming') : order.payStateName, 'payState')}
    ${recordRow(text('lblPayTime'), first?.payTime)}
    ${isCode(order.state, 1) ? nothing : recordRow(text('lblState'), html`<span class="bad">${order.stateName}</span>`)}
    ${
      isShared
        ? html`${recordRow(text('lblShareFlag'), dictName('yes_no', order.shareFlag ?? 0))}
            ${recordRow(text('lblShareState'), dictName('yes_no', order.shareState ?? 0))}
            ${recordRow(text('lblShareAmount'), shownMoney(order.shareAmount))}`
        : nothing
    }
    ${recordRow(text('lblNote'), order.note)}
  </section>`
}

function line(order: OrderInfo, detail: OrderDetail, { isPlain, open }: BillViewOptions) {
  const isNegated = !isPlain && isCode(detail.sourceType, bookings)
  // A booking priced 30 is shown as -30.00, except in the plain view. A missing price becomes NaN
  // here, which `price || 0` below turns into 0, as it does with -0.
  const price = isNegated ? -Number(detail.price) : Number(detail.price)
  return html`<li>
    <div class="list-item" url=${open(order, detail) ?? nothing}>
      <div>
        <h3>${detail.productInfo?.productName}</h3>
        <p>${text('lblCreateTime')} ${detail.createTime}</p>
      </div>
      <div class="side">
        <p>${t('common.thQty')}</p>
        <p class="amount">${detail.buyCount} x ${toFixed(price || 0, 2)}</p>
      </div>
    </div>
  </li>`
}

function view(order: OrderInfo, extra: Answer['extra'], options: BillViewOptions) {
  const { isPlain, showsPayments = [PayState.Paid, PayState.Partly] } = options
  // Decides on the shares too, not just the payments. Without `showsPayments`, orders paid in full
  // or in part qualify; an empty array hides both lists.
  const isPaid = showsPayments.some((state) => isCode(order.payState, state))
  const invoice = `/html/invoice/fpOrderInfo/showFpOrderInfo.html?id=${id(order.invoiceId ?? '')}`
  return html`${head(order, options)}
    ${
      order.orderDetails?.length
        ? html`<ul class="list">${order.orderDetails.map((each) => line(order, each, options))}</ul>`
        : nothing
    }
    ${isPaid ? entries(text('lblPayLog'), order.orderPayLogs?.map(payment), 'bill-payments') : nothing}
    ${isPaid && !isPlain ? entries(text('lblShares'), extra?.shareList?.map(share)) : nothing}
    ${
      !isPlain && isCode(order.invoiceState, 5)
        ? html`<section class="card">
            <button type="button" class="row opens" url=${invoice}>
              <span>${text('lblInvoice')}</span><output>${text('btnInvoice')}</output>
            </button>
          </section>`
        : nothing
    }`
}

/** Needs a `main` and a bar `footerNav` on the screen. The address names the order, and can ask to pay it at once. */
export function billView(options: BillViewOptions): void {
  const { orderId, id: otherId, autoPay } = UrlParam.texts()
  const main = document.querySelector('main')!
  const footer = byId('footerNav')
  // 0 means that no confirmation is awaited. The id stays set after its timer has fired, until a
  // load succeeds, and so `show` can tell that it is looking again by itself.
  let isWaiting = 0

  /** The payer is told at once that it is paid, the server a moment later. */
  const watch = () => {
    // Leaves one timer at most, however often `watch` is called.
    clearTimeout(isWaiting)
    isWaiting = window.setTimeout(show, 3000)
  }
  async function show(): Promise<void> {
    const data = { orderId: orderId || otherId }
    // While the screen looks again by itself, the next look makes up for one that fails.
    const tell = isWaiting ? watch : undefined
    const answer = await loadRecord<OrderInfo>(main, loadOrderInfo, data, show, tell)
    // What was drawn before stays on the screen, and `isWaiting` keeps its value for the next
    // round.
    if (!answer) return
    const { data: order, extra } = answer
    render(view(order, extra, options), main)
    const button = options.pay(order, show)
    footer.hidden = button === nothing
    render(button, footer)
    // A reload can get here while a timer is still pending. Clearing it avoids a needless second
    // round, and only an order still awaiting confirmation sets a new one.
    clearTimeout(isWaiting)
    isWaiting = 0
    if (awaitsConfirmation(order)) watch()
    const paysAtOnce = isFirstVisit() && isCode(autoPay, 1)
    // `show` runs many times, so `isFirstVisit` is asked in addition to the address. Paying at
    // once also needs an order payable here and a button on offer.
    if (paysAtOnce && canBePaidHere(order) && button !== nothing) options.autoPay(order, show)
  }
  show()
  // A statement that it leads to can be paid or taken back there.
  window.addEventListener('reloadList', show)
}
