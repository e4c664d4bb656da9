// Paying a payable order online, once: whichever window asks, and however late the server hears of it.
import {
  awaitsConfirmation,
  handOver,
  hasTransfer,
  isPayable,
  loadOrderInfo,
  type OrderInfo,
  paymentWatch,
} from '#business/payments'
import { alert, confirm, showProgress } from '#kit'
import {
  ajax,
  disableButton,
  enableButton,
  isButtonEnabled,
  keepWithPage,
  keptWithPage,
  onLeave,
  partOfSave,
  refusal,
  t,
  tellNewsFromHere,
} from '#runtime'
import { startPay } from '#runtime/services'

export type Order = Partial<OrderInfo>

export interface OnlinePayment {
  /** Shows how the order stands now; runs after every end but a lost connection. */
  reload: () => unknown
  /** The call that prepares the payment. */
  url?: string
  /** Of the sheet that asks: calls it off until it is in the payer's hands. */
  signal?: AbortSignal
}

/**
 * The order, if it can be paid at this moment: it may have been paid since the screen was loaded, in another window or on
 * another phone. Otherwise the user has been told. `closed`: it needs no payment now. `refused`: the server doesn't show
 * it. `left`: there is no connection, or the user leaves it at a payment that was begun.
 */
export async function payableNow({
  orderId,
}: Order): Promise<OrderInfo | 'closed' | 'refused' | 'left'> {
  const asked = ajax<OrderInfo>({ url: loadOrderInfo, data: { orderId } })
  const answer = await partOfSave(asked)
  if (!answer) return 'left'
  const { data: order } = answer
  if (!order) {
    await alert(refusal(answer))
    return 'refused'
  }
  if (!isPayable(order) || awaitsConfirmation(order)) {
    await alert(t('pay.notPayable'))
    return 'closed'
  }
  return hasTransfer(orderId) && !(await confirm(t('pay.transferBegun'))) ? 'left' : order
}

/**
 * Leads the user through the payment, one at a time: until it is in the payer's hands, no other can be begun. Answers whether the order is done with: paid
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
    const looking = payableNow(order)
    const now = await (signal ? looking : showProgress(looking, t('pay.waiting')))
    if (now === 'left' || left.signal.aborted) return false
    hasChanged = true
    isDone = now === 'closed'
    if (typeof now === 'object') {
      const paid = await startPay(
        url,
        { orderId },
        undefined,
        (failure) => {
          // One more tap is all that it takes.
          if (failure?.status !== undefined) hasChanged = false
        },
        {
          signal: left.signal,
          covers: !signal,
          handOver: () => handOver({ bill: [orderId] }),
        },
      )
      isDone = !!paid
    }
  } finally {
    enableButton(button)
    if (hasChanged) {
      // Perhaps somebody else has paid.
      tellNewsFromHere()
      reload()
    }
  }
  return isDone
}

const VISITED = 'visited'

/**
 * For a screen that is opened in order to pay at once: the user may come back to it, or load it again, and isn't to be
 * asked for the money then.
 */
export function isFirstVisit(): boolean {
  const isFirst = !keptWithPage(VISITED)
  keepWithPage(VISITED, true)
  return isFirst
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
