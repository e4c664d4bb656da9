// Who looks at a statement, and from where. Their older addresses open the same screens.
import { PayState } from '#business/payments'
import { type DeptStatement, sumOf } from '#business/statements'
import { html, nothing } from '#kit'
import { isCode, isHotel, money, t, UrlParam } from '#runtime'
import {
  companyActions,
  isJoint,
  leastAmount,
  paidFacts,
  partOfBill,
  payStatementButton,
  signButton,
  wholeBill,
} from './pieces'
import { type Fact, type Loaded, type Shown, statementView } from './statementView'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)
const id = encodeURIComponent
const exports = '/report/customer/exportCustomerReportDetailToExcel'

const totalAmount = (sum: unknown): Fact => [text('lblTotalAmount'), money(sum), 'totalAmount']

const amountNotes = (parts: DeptStatement[]) => parts.map(({ repInfo }) => repInfo.realAmountNote)

/** The washing company reads, corrects and sends all that a customer owes, who is led here by the message about it. */
export function companyStatement(): void {
  const { repId = '', msgRefId = '', messageType = '' } = UrlParam.texts()
  // Built before the branch, because both kinds of user ask the same address with the same data.
  const call = {
    url: '/report/ajax/loadReportCustomerDetail',
    data: { repId, msgRefId, messageType },
  }
  // The message about it goes on being unread unless this very call is asked.
  if (isHotel()) return singleStatement(call)
  statementView({
    ...call,
    exportUrl: `${exports}Single?repId=${id(repId)}`,
    look: 'company',
    heading: ({ answer }) =>
      html`<section class="card"><h2>${answer.cusInfo?.comName}</h2><p class="bad">${text('txtOrderTip')}</p></section>`,
    // Added up over the departments' statements. Interest and payments of a bill aren't listed
    // here, as they are on the other two screens.
    amounts: (loaded) => [
      totalAmount(sumOf(loaded.parts, 'totalAmount')),
      [text('lblRealAmount'), money(sumOf(loaded.parts, 'realAmount')), 'realAmount'],
      leastAmount(loaded),
    ],
    // The company reads the general note of each part as well; the other screens show just the one
    // on the corrected amount.
    notes: (parts) => parts.flatMap(({ repInfo }) => [repInfo.note, repInfo.realAmountNote]),
    actions: (loaded) => companyActions(loaded, Number(repId), 'customer'),
  })
}

/** A statement by itself: a department's for the washing company, what was sent to it for a customer. */
export function singleStatement(call?: { url: string; data: object }): void {
  const { repId = '' } = UrlParam.texts()
  // `call` is spread after `url` and `data` so that it replaces both when it is given; placed
  // before them it would have no effect.
  statementView({
    url: '/report/customer/ajax/loadReportCustomerDetail',
    data: { repId },
    ...call,
    exportUrl: `${exports}Single?repId=${id(repId)}`,
    look: 'customer',
    amounts(loaded) {
      const { answer, parts } = loaded
      const { orderInfo: order } = answer
      const own = sumOf(parts, 'realAmount')
      // If the bill is for more statements than there are parts here, say three against one, the
      // own sum and the joint amount stand apart. Otherwise the bill's amount due is shown, or the
      // own sum as long as there is no bill.
      return [
        totalAmount(sumOf(parts, 'totalAmount')),
        leastAmount(loaded),
        ...(order && isJoint(order, parts) ? partOfBill(order, own) : wholeBill(order, own)),
        ...paidFacts(order),
      ]
    },
    notes: amountNotes,
    // The screen serves both sides, so who is looking decides on the buttons. With 'department' a
    // first request to send carries `confirmFlag` 0, where 'customer' carries 1, and the server's
    // question gets other replies.
    actions: (loaded) =>
      isHotel()
        ? singleActions(loaded, repId)
        : companyActions(loaded, Number(repId), 'department'),
  })
}

/**
 * A signature is stored for the bill if there is one, otherwise for the statement. Paying needs a
 * bill; `repId` goes along so that the statement itself is passed to `billed` too.
 */
function singleActions(loaded: Loaded, repId: string): Shown[] {
  const { orderInfo: order, signList } = loaded.answer
  return [
    signList?.length ? nothing : signButton(order ? { orderId: order.orderId } : { repId }, loaded),
    order ? payStatementButton(order, loaded, repId) : nothing,
  ]
}

/** All that a customer pays with one bill. */
export function billedStatement(): void {
  const { orderId = '' } = UrlParam.texts()
  statementView({
    url: '/report/customer/ajax/loadReportCustomerDetailByOrderId',
    data: { orderId },
    exportUrl: `${exports}?orderId=${id(orderId)}`,
    look: 'customer',
    // The total is the bill's own and not a sum of the parts. `wholeBill` gets no sum to fall back
    // on, and `paidFacts` adds nothing without an order.
    amounts(loaded) {
      const { orderInfo: order } = loaded.answer
      return [
        totalAmount(order?.orderAmount),
        leastAmount(loaded),
        ...wholeBill(order),
        ...paidFacts(order),
      ]
    },
    notes: amountNotes,
    signsEach: true,
    actions: (loaded) => billedActions(loaded, orderId),
  })
}

function billedActions(loaded: Loaded, orderId: string): Shown[] {
  const { answer, parts } = loaded
  const { orderInfo: order } = answer
  // Put together even if there is no invoice, with an empty id then; it is used only if the button
  // below is drawn.
  const invoice = `/html/invoice/fpOrderInfo/showFpOrderInfo_customer.html?id=${id(order?.invoiceId ?? '')}`
  // One part without a signature is enough, so a bill with two of three signed can still be
  // signed. With no parts at all this is false.
  const isUnsigned = parts.some(({ signList }) => !signList?.length)
  // The order has to be there too, since paying reads it. For anyone but the customer this leaves
  // at most the invoice button.
  const isOurs = isHotel() && order
  // Signing ends once a part is paid, but a bill paid in full can still be signed.
  const isPartlyPaid = isCode(order?.payState, PayState.Partly)
  const isPaid = isCode(order?.payState, PayState.Paid)
  return [
    isCode(order?.invoiceState, 5)
      ? html`<button type="button" class="btn" url=${invoice}>${text('btnInvoice')}</button>`
      : nothing,
    isOurs && isUnsigned && !isPartlyPaid ? signButton({ orderId }, loaded) : nothing,
    isOurs ? payStatementButton(order, loaded) : nothing,
    isOurs && isPaid ? html`<p class="bad">${text('txtPayedDone')}</p>` : nothing,
  ]
}
