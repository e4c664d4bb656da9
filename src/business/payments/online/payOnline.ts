// Paying a payable order online, once: whichever window asks, and however late the server hears of it.
import { HandedOver, isPayable, type OrderInfo, paymentWatch } from '#business/payments'
import { alert } from '#kit'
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
import { startPay } from '#runtime/services'

export const loadOrderInfo = '/order/orderInfo/ajax/loadOrderInfo'

export type Order = Partial<OrderInfo>

export const handedOver = new HandedOver('handedOverBills')

/** Its payment is in the payer's hands, or has just been made. */
export const awaitsConfirmation = (order: Order): boolean =>
  isPayable(order) && handedOver.has(order.orderId)

export interface OnlinePayment {
  /** Shows how the order stands now; runs after every end but a lost connection. */
  reload: () => unknown
  /** The call that prepares the payment. */
  url?: string
  /** Calls it off until it is in the payer's hands. */
  signal?: AbortSignal
}

/**
 * Whether an order can be paid at this moment: it may have been paid since the screen was loaded, in another window or
 * on another phone. The user has been told if not; nothing comes back where there is no connection.
 */
export async function isStillPayable({ orderId }: Order): Promise<boolean | undefined> {
  const answer = await ajax<OrderInfo>({ url: loadOrderInfo, data: { orderId } })
  if (!answer) return undefined
  const { data: order } = answer
  if (order && isPayable(order) && !awaitsConfirmation(order)) return true
  await alert(order ? t('pay.notPayable') : refusal(answer))
  return false
}

/**
 * Leads the user through the payment, with the button locked meanwhile. Answers whether the order is done with: paid
 * now, or by somebody else.
 */
export async function payOnline(
  order: Order,
  button: HTMLElement,
  { reload, url = '/order/orderInfo/ajax/makePayWorkOrderInfoRequest', signal }: OnlinePayment,
): Promise<boolean> {
  if (!isButtonEnabled(button)) return false
  disableButton(button)
  const left = new AbortController()
  onLeave(() => left.abort())
  signal?.addEventListener('abort', () => left.abort())
  const { orderId } = order
  let isDone = false
  let hasChanged = false
  try {
    const can = await isStillPayable(order)
    if (can === undefined || left.signal.aborted) return false
    hasChanged = true
    isDone = !can
    if (can) {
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
      isDone = !!paid
    }
  } finally {
    enableButton(button)
    if (hasChanged) {
      fireReloadList()
      reload()
    }
  }
  return isDone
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
