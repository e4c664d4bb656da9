// Paying a payable order online, once: whichever window asks, and however late the server hears of it.
import { HandedOver, isPayable, type OrderInfo, paymentWatch } from '#business/payments'
import { alert, html, nothing, type TemplateResult } from '#kit'
import {
  ajax,
  disableButton,
  enableButton,
  fireReloadList,
  isButtonEnabled,
  onLeave,
  refusal,
  t,
} from '#runtime'
import { canPayOnline, startPay } from '#runtime/services'

export const loadOrderInfo = '/order/orderInfo/ajax/loadOrderInfo'

type Order = Partial<OrderInfo>

const handedOver = new HandedOver('handedOverBills')

/** Its payment is in the payer's hands, or has just been made. */
export const awaitsConfirmation = (order: Order): boolean =>
  isPayable(order) && handedOver.has(order.orderId)

export interface OnlinePayment {
  /** Shows how the order stands now; runs after every end but a lost connection. */
  reload: () => unknown
  /** The call that prepares the payment. */
  url?: string
}

/** Leads the user through the payment, with the button locked meanwhile. Answers whether it was made. */
export async function payOnline(
  { orderId }: Order,
  button: HTMLElement,
  { reload, url = '/order/orderInfo/ajax/makePayWorkOrderInfoRequest' }: OnlinePayment,
): Promise<boolean> {
  if (!isButtonEnabled(button)) return false
  disableButton(button)
  const left = new AbortController()
  onLeave(() => left.abort())
  let isPaid = false
  let hasChanged = false
  try {
    // It may have been paid since the screen was loaded: in another window, or on another phone.
    const answer = await ajax<OrderInfo>({ url: loadOrderInfo, data: { orderId } })
    if (!answer || left.signal.aborted) return false
    hasChanged = true
    if (!answer.data) await alert(refusal(answer))
    else if (!isPayable(answer.data) || awaitsConfirmation(answer.data)) {
      await alert(t('pay.notPayable'))
    } else {
      const paid = await startPay(
        url,
        { orderId },
        undefined,
        (failure) => {
          // One more tap is all that it takes.
          if (failure?.status !== undefined) hasChanged = false
        },
        { signal: left.signal, handOver: () => handedOver.add([orderId]) },
      )
      isPaid = !!paid
    }
  } finally {
    enableButton(button)
    if (hasChanged) {
      fireReloadList()
      reload()
    }
  }
  return isPaid
}

/** The button of an order that can be paid here and now; while a payment waits for its confirmation it says so. */
export function payButton(
  order: Order,
  payment: OnlinePayment,
  css = 'btn-small',
): TemplateResult | typeof nothing {
  if (awaitsConfirmation(order)) {
    return html`<span class="tag tag-wait">${t('common.txtPayConfirming')}</span>`
  }
  if (!isPayable(order) || !canPayOnline()) return nothing
  return html`<button
    type="button"
    class="btn btn-primary btn-pay ${css}"
    @click=${({ currentTarget }: Event) => payOnline(order, currentTarget as HTMLElement, payment)}
  >${t('common.btnPay')}</button>`
}

/** Looks whether the server has heard of what was paid; see `paymentWatch`. */
export const billWatch = (orders: () => OrderInfo[], redraw: () => void): (() => void) =>
  paymentWatch({
    waiting: () => orders().filter(awaitsConfirmation),
    url: loadOrderInfo,
    data: ({ orderId }) => ({ orderId }),
    isPaid: (order) => !isPayable(order),
    show: (order, now) => {
      Object.assign(order, now)
      redraw()
    },
    ended: redraw,
  })
