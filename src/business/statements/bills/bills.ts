/*
 * Adds up a month's customer bills, renders the sums as a summary and supplies the columns of a
 * table with one row a customer. The sums are worked out first and then handed to the summary,
 * while the columns look at each bill by itself. Both rest on the same two tests: an `order_id`
 * makes a bill sent, and a bill counts as paid only if it is sent as well.
 */
import type { ReportColumn } from '#blocks/report'
import type { CustomerBill } from '#business/statements'
import { html, type TemplateResult } from '#kit'
import { addAmounts, isCode, t, toFixed } from '#runtime'
import './bills.css'

const text = (key: string) => t(`monthlyOrder.${key}`)

const isSent = ({ order_id }: CustomerBill) => Boolean(order_id)
const isPaid = (bill: CustomerBill) => isSent(bill) && isCode(bill.pay_state, 1)

interface BillSums {
  /**
   * As handed in, not counted from the bills; what isn't a number becomes 0.
   */
  customers: number
  sent: number
  paid: number
  total: number
  interest: number
  paidAmount: number
  /**
   * Holds bills paid in part with their whole amount and charged interest; what already came in
   * isn't taken off.
   */
  unpaidAmount: number
  paidInterest: number
}

/** Of interest, what really came in counts as paid; a bill check only knows what was charged. */
export function sumBills(
  bills: CustomerBill[],
  customers: unknown,
  paidInterest: 'real_interest_amount' | 'interest_amount',
): BillSums {
  const sent = bills.filter(isSent)
  const paid = sent.filter(isPaid)
  const unpaid = sent.filter((bill) => !isPaid(bill))
  // Adds several fields of each bill in one go. It goes through `addAmounts` because a plain +
  // would turn 0.1 and 0.2 into slightly more than 0.3.
  const sum = (list: CustomerBill[], ...fields: (keyof CustomerBill)[]) =>
    addAmounts(list.flatMap((bill) => fields.map((field) => bill[field])))
  return {
    customers: Number(customers) || 0,
    sent: sent.length,
    paid: paid.length,
    total: sum(sent, 'order_amount'),
    interest: sum(sent, 'interest_amount'),
    paidAmount: sum(paid, 'order_amount', paidInterest),
    unpaidAmount: sum(unpaid, 'order_amount', 'interest_amount'),
    paidInterest: sum(paid, paidInterest),
  }
}

const fact = (label: string, value: number | string) => html`<span>${label} <b>${value}</b></span>`
const money = (label: string, value: number) => fact(label, toFixed(value, 2))

/**
 * The unsent and the unpaid are found by subtraction: 12 customers, 2 sent and 1 paid show 10
 * unsent and 1 unpaid. The count of customers must therefore include those with a bill, or the
 * unsent fall below zero.
 */
export const billSummary = (title: string, sums: BillSums): TemplateResult =>
  html`<section class="bill-summary">
    <h2>${title}</h2>
    <p>
      ${fact(text('thCustomer'), sums.customers)} ${fact(text('optSendState1'), sums.sent)}
      ${fact(text('optSendState0'), sums.customers - sums.sent)}
      ${fact(text('optPayState1'), sums.paid)} ${fact(text('optPayState0'), sums.sent - sums.paid)}
    </p>
    <p>
      ${money(text('txtTotalAmt'), sums.total)} ${money(text('optPayState1'), sums.paidAmount)}
      ${money(text('optPayState0'), sums.unpaidAmount)}
    </p>
    <p>
      ${money(text('txtTotalInterestAmt'), sums.interest)}
      ${money(text('txtPaidInterest'), sums.paidInterest)}
    </p>
  </section>`

/**
 * Whether it was sent is asked first, so `pay_state` 1 without an order still reads as unsent.
 * Paid in part gets the same tag as unpaid.
 */
function stateTag(bill: CustomerBill): TemplateResult {
  const [css, key] = !isSent(bill)
    ? ['active', 'optSendState0']
    : isPaid(bill)
      ? ['good', 'optPayState1']
      : ['bad', 'optPayState0']
  return html`<span class="tag tag-${css}">${text(key)}</span>`
}

/** A customer without a bill may have no amounts yet; of a bill, one that is left out is 0. */
const amountOf = (bill: CustomerBill, field: 'order_amount' | 'real_pay_amount') =>
  bill[field] ?? (isSent(bill) ? 0 : '')

/** Interest that was paid only in part stands below what was charged. */
function interestOf(bill: CustomerBill): unknown {
  if (!isSent(bill)) return ''
  // Even single values pass through `addAmounts`, so that a charge of 1.1 + 2.2 equals a payment
  // of 3.3 in the comparison below.
  const charged = addAmounts([bill.interest_amount])
  const paid = addAmounts([bill.real_interest_amount])
  const shown = toFixed(charged, 2)
  // Of 30 charged and 10 paid, 30.00 stands above /10.00. If the bill isn't paid, or no interest
  // came in, only the charge is shown.
  return isPaid(bill) && paid > 0 && paid < charged
    ? html`${shown}<br /><span class="bad">/${toFixed(paid, 2)}</span>`
    : shown
}

interface BillColumnsOptions {
  /** The last column: who paid, or when. */
  last: Pick<ReportColumn<CustomerBill>, 'title' | 'value'>
  open?: (bill: CustomerBill) => string | undefined
}

/**
 * The tests pick columns by position, so one put in between shifts what they read.
 */
export const billColumns = ({ last, open }: BillColumnsOptions): ReportColumn<CustomerBill>[] => [
  { title: text('thCustomer'), pinned: 128, open, value: ({ com_name }) => com_name },
  {
    title: text('thBillTitle'),
    kind: 'amount',
    matters: true,
    value: (bill) => amountOf(bill, 'order_amount'),
  },
  { title: text('thInterestAmt'), kind: 'count', value: interestOf },
  { title: text('thBillState'), matters: true, value: stateTag },
  {
    title: text('thRealPayAmt'),
    kind: 'amount',
    value: (bill) => amountOf(bill, 'real_pay_amount'),
  },
  last,
]
