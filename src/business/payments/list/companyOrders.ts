// What a washing company has billed. Money that came in outside the system is booked here.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen, offerExport, type RowAction, updateState } from '#blocks/list'
import { type Fact, factLines } from '#blocks/record'
import {
  amountOutstanding,
  awaitsConfirmation,
  confirming,
  isCancelled,
  isPayable,
  isUnpaid,
  loadOrderInfo,
  type OrderInfo,
} from '#business/payments'
import { bookManually } from '#business/payments/manualPayment'
import { billWatch, payButton } from '#business/payments/online'
import { html, nothing, type TemplateResult } from '#kit'
import { isHotel, isWasher, money, t, UrlParam } from '#runtime'

const text = (key: string) => t(`listOrderInfo.${key}`)
const id = encodeURIComponent

/**
 * What differs between one list of bills and another. A condition that is left out hides its
 * button.
 */
interface CompanyOrders {
  /** When an order was paid. */
  payTime: (order: OrderInfo) => string
  /** What the company can do with an active order; each is there while it holds. */
  books?: (order: OrderInfo) => boolean
  /**
   * Asked only for bills that aren't cancelled yet, so it needn't test for that itself.
   */
  cancels?: (order: OrderInfo) => boolean
  invoices?: (order: OrderInfo) => boolean
  /** What else a row tells. */
  facts?: (order: OrderInfo) => Fact[]
  /** Unpaid orders can be deleted, and the list exported. */
  isKept?: boolean
}

/** All bills of a month have one title. */
const nameOf = ({ comName, title }: OrderInfo) => [comName, title].filter(Boolean).join(' ')

/**
 * The helpers below use `list` although it is declared after them. That works because they read it
 * when they run, so none of them may be called before the list has been constructed.
 */
export function companyOrders(options: CompanyOrders): void {
  // Comes from the page's address and goes along with the list's request; an empty text when the
  // address has none.
  const { orderType = '' } = UrlParam.texts()

  // Keyed by the state that `end` sends: 2 cancels, 3 deletes. The chosen entry is spread into the
  // call, so its names must be those `updateState` expects.
  const endings = {
    2: {
      question: text('msgConfirmCancel'),
      yes: text('btnCancelOrder'),
      no: t('listWorkOrderInfo.btnKeepOrder'),
    },
    3: { question: text('msgConfirmDelete') },
  }

  /** Cancels it, or deletes it. */
  async function end(order: OrderInfo, state: 2 | 3, button: HTMLElement) {
    const isEnded = await updateState({
      url: '/order/orderInfo/ajax/updateState',
      data: { orderId: order.orderId, state, confirmFlag: 0 },
      ...endings[state],
      about: nameOf(order),
      done: text('msgCancelSuccess'),
      button,
      afterRefusal: list.refresh,
    })
    // Only after success: a refusal refreshes the list through `afterRefusal`.
    if (isEnded) list.refresh()
  }

  // Opens the booking form with the bill as the row shows it. Before it books, the form loads the
  // bill again and compares what has been paid: if the row said 100 and it is 300 by now, nothing
  // is booked, and the list is reloaded.
  const book = (shown: OrderInfo) => {
    const { orderId } = shown
    // Without `anyAmount`, the sum must be above 0 and at most what is outstanding. With 'choice',
    // neither answer is preselected, and leaving it open sends an empty `finish`.
    return bookManually<OrderInfo>({
      shown,
      url: '/order/orderInfo/ajax/manualPay',
      data: { orderId },
      amountName: 'payAmount',
      bill: {
        url: loadOrderInfo,
        data: { orderId },
        // Runs on the row's bill and on the freshly loaded one, so both must be read alike. `paid`
        // is the figure that is compared.
        owed: (order) => ({
          name: [order.comName, order.title],
          outstanding: amountOutstanding(order),
          paid: order.realPayAmount,
        }),
      },
      settledBy: 'choice',
      reload: list.refresh,
    })
  }

  // Hands over `currentTarget`, the button itself even when something inside it was hit. It is
  // read during the click, since the browser clears it afterwards.
  const action = (label: string, css: string, tap: (button: HTMLElement) => unknown) =>
    html`<button
      type="button"
      class="btn btn-small ${css}"
      @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
    >${label}</button>`

  // A hotel gets at most the button that pays, a washing company those that manage the bill, and
  // everybody else none.
  function buttons(order: OrderInfo): (TemplateResult | typeof nothing)[] {
    if (isHotel()) {
      const payment = { reload: list.refresh, url: '/order/orderInfo/ajax/getPayRequest' }
      return [isUnpaid(order) ? payButton(order, payment) : nothing]
    }
    if (!isWasher() || isCancelled(order)) return []
    const invoice = `/html/invoice/fpOrderInfo/addFpOrderInfo.html?orderId=${id(order.orderId)}`
    // A condition that is absent counts like one that fails: `?.` gives undefined, and `nothing`
    // is drawn.
    return [
      options.books?.(order)
        ? action(text('btnManualPay'), 'btn-primary', () => book(order))
        : nothing,
      options.cancels?.(order)
        ? action(text('btnCancelOrder'), '', (button) => end(order, 2, button))
        : nothing,
      options.invoices?.(order)
        ? html`<button type="button" class="btn btn-small" url=${invoice}>${text('btnInvoice')}</button>`
        : nothing,
    ]
  }

  function row(order: OrderInfo) {
    const { interestAmount, orderStateName } = order
    // Above 0 covers partly paid bills too, so those also show a time instead of "not paid".
    const isBegun = Number(order.payState) > 0
    // Marks the amount as a debt. A bill whose payment the server hasn't confirmed yet isn't
    // marked, though its amount still shows.
    const isOwed = isPayable(order) && !awaitsConfirmation(order)
    return html`<div>
      <h3>${order.title}</h3>
      ${factLines([
        [t('common.lblCusComName'), isHotel() ? '' : order.comName],
        [text('lblOrderTime'), order.orderTime],
        [text('lblOrderAmount'), money(order.orderAmount)],
        [text('lblInterestAmount'), Number(interestAmount) > 0 && money(interestAmount)],
        [text('lblRepayAmount'), money(order.realPayAmount)],
        [text('lblOrderState'), orderStateName],
        [text('lblPayTime'), isBegun ? options.payTime(order) : text('txtNotPay')],
        ...(options.facts?.(order) ?? []),
      ])}
      ${awaitsConfirmation(order) ? confirming() : nothing}
      ${isCancelled(order) ? html`<span class="tag">${text('txtCancelled')}</span>` : nothing}
      <div class="choices-below">${buttons(order)}</div>
    </div>
    <div class="side">
      <p>${text('lblNeedAmount')}</p>
      <b class="amount ${isOwed ? 'bad' : ''}">${money(amountOutstanding(order))}</b>
    </div>`
  }

  /** Only the company that sent a bill can take it away, and only while nobody has paid. */
  function actions(order: OrderInfo): RowAction[] {
    // Without `isKept`, rows have no actions, not even the note that a bill can't be deleted.
    if (!isWasher() || !options.isKept) return []
    // The entry only tells why deleting isn't possible; tapping it does nothing.
    if (!isUnpaid(order)) return [{ text: text('txtCannotDelete'), tap: () => {} }]
    const tap = (button: HTMLElement) => end(order, 3, button)
    return [{ text: t('common.btnDelete'), danger: true, tap }]
  }

  // `billWatch` gets a function instead of the list, because `list` has no value yet while its own
  // options are being built.
  const list: ListScreen<OrderInfo> = new ListScreen<OrderInfo>({
    url: '/order/orderInfo/ajax/loadOrderInfoList',
    params: { orderType },
    key: ({ orderId }) => orderId,
    queryTitle: text('dlgQueryTitle'),
    query: html`${dateRangeRow()}
      ${customerRow({ key: 'comId', name: 'comName' })}
      ${choiceRow({
        name: 'orderState',
        label: text('lblOrderState'),
        all: text('optAll'),
        choices: [1, 2, 5].map((value) => ({ value, text: text(`opt${value}`) })),
      })}`,
    row,
    open: ({ orderId }) => `/html/order/orderInfo/showOrderInfo.html?orderId=${id(orderId)}`,
    actions,
    onAnswer: billWatch(() => list),
  })
  if (options.isKept) offerExport(list, '/order/orderInfo/exportOrderInfoList')
}
