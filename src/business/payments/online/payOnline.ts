// Paying a payable order online, once: whichever window asks, and however late the server hears of it.
import { newsBetween } from '#blocks/decision'
import type { ListScreen } from '#blocks/list'
import {
  amountOutstanding,
  awaitsConfirmation,
  hasTransfer,
  isPayable,
  loadOrderInfo,
  notePaid,
  type OrderInfo,
  paymentWatch,
  statementsOn,
  workOrdersOn,
} from '#business/payments'
import { alert, confirm, showProgress } from '#kit'
import {
  type Answer,
  askAside,
  getLoginInfo,
  keepWithPage,
  keptWithPage,
  money,
  onLeave,
  partOfSave,
  t,
  tellNewsFromHere,
  whileLocked,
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

const sumOf = (order: Order): [string, string][] => [
  [t('pay.lblOutstanding'), money(amountOutstanding(order))],
]

/**
 * What the user was last told that an order comes to. Lists can go on telling an older sum than the order itself, however
 * often they are loaded.
 */
const lastTold = new Map<unknown, Order>()

/**
 * The order, if it can be paid at this moment: it may have been paid since the screen was loaded, in another window or on
 * another phone. Otherwise the user has been told. `closed`: it needs no payment now. `changed`: it comes to another sum
 * than the one in sight. `left`: the user leaves it at a payment that was begun.
 */
export async function payableNow(shown: Order): Promise<Order | 'closed' | 'changed' | 'left'> {
  const { orderId } = shown
  const answer = await partOfSave(askAside<OrderInfo>(loadOrderInfo, { orderId }))
  // Where it isn't told, the server decides.
  const order = answer?.data ?? shown
  if (!isPayable(order) || awaitsConfirmation(order)) {
    await alert(t('pay.notPayable'))
    return 'closed'
  }
  const [news] = newsBetween(sumOf(shown), sumOf(order))
  if (news && newsBetween(sumOf(lastTold.get(orderId) ?? shown), sumOf(order)).length) {
    lastTold.set(orderId, order)
    await alert([t('decision.msgChanged'), news])
    return 'changed'
  }
  return hasTransfer(orderId) && !(await confirm(t('pay.transferBegun'))) ? 'left' : order
}

/**
 * Leads the user through the payment, one at a time: until it is in the payer's hands, no other can be begun. Answers
 * `done` when the order is paid, now or by somebody else, and `changed` when it comes to another sum than the one in sight.
 */
export async function payOnline(
  order: Order,
  button: HTMLElement,
  { reload, ...payment }: OnlinePayment,
): Promise<'done' | 'changed' | undefined> {
  const end = await whileLocked(button, () => pay(order, payment))
  if (!end || end === 'left') return undefined
  // Perhaps somebody else has paid, or the money has gone although the payment seemed to fail.
  tellNewsFromHere()
  reload()
  return end === 'failed' ? undefined : end
}

/** `left`: nothing has happened to the order, as far as this payment goes. */
async function pay(
  order: Order,
  {
    url = '/order/orderInfo/ajax/makePayWorkOrderInfoRequest',
    signal,
  }: Omit<OnlinePayment, 'reload'>,
): Promise<'done' | 'changed' | 'failed' | 'left'> {
  const left = new AbortController()
  onLeave(() => left.abort())
  signal?.addEventListener('abort', () => left.abort())
  const looking = payableNow(order)
  const now = await (signal ? looking : showProgress(looking, t('pay.waiting')))
  if (left.signal.aborted) return 'left'
  if (typeof now === 'string') return now === 'closed' ? 'done' : now
  const { orderId } = order
  const { paid, isUnanswered } = await startPay(
    url,
    { orderId },
    { signal: left.signal, covers: !signal },
  )
  if (!paid) return isUnanswered ? 'left' : 'failed'
  notePaid({ bill: [orderId], statement: statementsOn(now), workOrder: workOrdersOn(now) })
  return 'done'
}

const VISITED = 'visited'

/**
 * For a screen that is opened in order to pay at once: the user may come back to it, or load it again, and isn't to be
 * asked for the money then. Whoever had to sign in to WeChat first comes back known, and hasn't been asked yet.
 */
export function isFirstVisit(): boolean {
  const visitor = getLoginInfo().openId ?? 'unknown'
  const isFirst = keptWithPage(VISITED) !== visitor
  keepWithPage(VISITED, visitor)
  return isFirst
}

/** Looks whether the server has heard of what was paid; see `paymentWatch`. */
export const billWatch = (list: () => ListScreen<OrderInfo>): ((answer: Answer) => void) =>
  paymentWatch({
    list,
    awaits: awaitsConfirmation,
    url: loadOrderInfo,
    data: ({ orderId }) => ({ orderId }),
    isPaid: (order) => !isPayable(order),
  })
