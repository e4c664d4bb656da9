// What a customer has been billed, to be paid online.
import { choiceRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import {
  amountDue,
  amountOutstanding,
  awaitsConfirmation,
  confirming,
  isCancelled,
  isPayable,
  isTransferred,
  type OrderInfo,
  PayState,
} from '#business/payments'
import { billWatch } from '#business/payments/online'
import { html, nothing, type TemplateResult } from '#kit'
import { isCode, money, t, UrlParam } from '#runtime'

const text = (key: string) => t(`listCustomerMonthlyBill.${key}`)

interface CustomerBills {
  /** The button that pays a bill, as things stand. */
  pay: (order: OrderInfo, reload: () => unknown) => TemplateResult | typeof nothing
  /** What else can be done with a bill. */
  more?: (order: OrderInfo) => TemplateResult | typeof nothing
  /** Of orders; bills and depreciation charges unless told otherwise. */
  orderType?: string
  queryTitle?: string
  /** What a row tells in place of the usual facts, with the amount among them. */
  row?: (order: OrderInfo) => TemplateResult
}

const isPartlyPaid = ({ payState }: OrderInfo) => isCode(payState, PayState.Partly)

/** How a bill stands: partly paid reads as the server names it, since neither "paid" nor "unpaid" would be true. */
export function billTag(order: OrderInfo): TemplateResult {
  const { payState, payStateName } = order
  const tag = (words: string, css = '') => html`<span class="tag ${css}">${words}</span>`
  if (isCancelled(order)) return tag(text('txtCancelled'))
  if (isTransferred(order)) return tag(text('txtTransferred'))
  if (awaitsConfirmation(order)) return confirming()
  if (isPartlyPaid(order)) {
    return tag(payStateName || text('txtPartlyPaid'), 'tag-wait')
  }
  if (isCode(payState, PayState.Paid)) return tag(t('common.txtPayed'), 'tag-good')
  return tag(t('common.txtNotPay'), 'tag-bad')
}

function billRow(order: OrderInfo): TemplateResult {
  const { interestAmount } = order
  return html`<h3>${order.title} ${billTag(order)}</h3>
    ${factLines([
      [text('lblOrderTime'), order.orderTime],
      [text('lblOrderType'), order.orderTypeName],
      [text('lblOrderAmount'), money(order.orderAmount)],
      [text('lblInterestAmount'), Number(interestAmount) > 0 && money(interestAmount)],
      [text('lblNeedPayAmount'), isPartlyPaid(order) && money(amountDue(order))],
      [text('lblRealPayAmount'), Number(order.payState) > 0 && money(order.realPayAmount)],
      [text('lblPayTime'), isCode(order.payState, PayState.Paid) && order.updateTime],
      [text('lblNote'), order.note],
    ])}`
}

/** What it comes to, or what is left of it: beside it stands the button that pays just that. */
function dueOf(order: OrderInfo): TemplateResult {
  const isOpen = isPayable(order) && !awaitsConfirmation(order)
  const [label, amount] = isPartlyPaid(order)
    ? [t('pay.lblOutstanding'), amountOutstanding(order)]
    : [text('lblNeedPayAmount'), amountDue(order)]
  return html`<p>${label}</p>
    <p class="amount ${isOpen ? 'bad' : ''}">${money(amount)}</p>`
}

export function customerBills(options: CustomerBills): void {
  const { orderType = '4,5', queryTitle = text('dlgTitle'), row } = options
  const { orderId = '', comId = '' } = UrlParam.texts()
  const list: ListScreen<OrderInfo> = new ListScreen<OrderInfo>({
    url: '/order/orderInfo/ajax/loadOrderInfoList',
    key: ({ orderId }) => orderId,
    params: { orderType, orderId, comId },
    queryTitle,
    query: html`${dateRangeRow({ isWhole: true })}
      ${choiceRow({
        name: 'payState',
        label: text('lblPayState'),
        all: t('common.txtAll'),
        choices: [
          { value: PayState.Unpaid, text: t('common.txtNotPay') },
          { value: PayState.Paid, text: t('common.txtPayed') },
        ],
      })}`,
    row: (order) =>
      html`<div>
          ${row ? row(order) : billRow(order)}
          <div class="choices-below">${options.more?.(order)}</div>
        </div>
        <div class="side">
          ${row ? nothing : dueOf(order)}
          ${options.pay(order, list.refresh)}
        </div>`,
    open: (order) =>
      isCode(order.orderType, 4)
        ? `/html/report/report/showReportCustomerDetail_customer.html?orderId=${encodeURIComponent(order.orderId)}`
        : undefined,
    onAnswer: billWatch(() => list),
  })
}
