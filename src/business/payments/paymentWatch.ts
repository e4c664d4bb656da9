// Looks by itself whether the server has heard of what was paid, and shows it.
import { askAside } from '#runtime'
import { isPayable, loadOrderInfo, type OrderInfo } from './orderInfo'
import { billsUnderWay, isUnderWay, type PaidFor, settled } from './underWay'

const AGAIN_AFTER = 3000

/** Asks the server about the bills with which these are being paid. */
export async function askWhetherPaid(paidFor: PaidFor): Promise<void> {
  for (const orderId of billsUnderWay(paidFor)) {
    const answer = await askAside<OrderInfo>(loadOrderInfo, { orderId })
    if (answer?.data && !isPayable(answer.data)) settled(orderId)
  }
}

/**
 * For screens that show what a bill pays, and not the bill. The function that comes back is told what is shown each time
 * it has been loaded; once none of it is being paid any more, `changed` loads it again. `ask` finds that out.
 */
export function underWayWatch(
  changed: () => unknown,
  ask: (paidFor: PaidFor) => Promise<void> = askWhetherPaid,
): (paidFor: PaidFor) => void {
  let timer = 0
  const watch = (paidFor: PaidFor) => {
    clearTimeout(timer)
    if (isUnderWay(paidFor)) timer = window.setTimeout(look, AGAIN_AFTER, paidFor)
  }
  async function look(paidFor: PaidFor) {
    await ask(paidFor)
    if (isUnderWay(paidFor)) watch(paidFor)
    else changed()
  }
  return watch
}

interface PaymentWatch<T> {
  /** The bills on the screen that wait for the server's word. */
  waiting: () => T[]
  /** The call that loads one of them, with what names it there. */
  url: string
  data: (bill: T) => object
  isPaid: (bill: T) => boolean
  /** Shows a bill as it is now. */
  show: (bill: T, now: T) => void
  /** Nothing is waited for any more: what the server didn't hear of in time can be paid again. */
  ended: () => void
}

/**
 * Looks whether the server has heard of what was paid, one bill after the other: it hears at once of all that were paid
 * together. The function that comes back starts looking when bills have been loaded.
 */
export function paymentWatch<T>(options: PaymentWatch<T>): () => void {
  const { waiting, url, data, isPaid, show, ended } = options
  let timer = 0
  let turn = 0
  const lookLater = () => {
    clearTimeout(timer)
    timer = window.setTimeout(look, AGAIN_AFTER)
  }
  async function look(): Promise<void> {
    const bills = waiting()
    const bill = bills[turn++ % bills.length]
    if (!bill) return ended()
    const answer = await askAside<T>(url, data(bill))
    if (!answer?.data || !isPaid(answer.data)) return lookLater()
    show(bill, answer.data)
    return look()
  }
  return () => {
    if (waiting().length) lookLater()
  }
}
