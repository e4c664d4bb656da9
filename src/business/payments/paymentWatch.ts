// Looks by itself whether the server has heard of what was paid, and shows it.
import type { ListScreen } from '#blocks/list'
import { type Answer, askAside, rowsOf } from '#runtime'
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

interface PaymentWatch<T extends object> {
  list: () => ListScreen<T>
  /** Whether one of its bills waits for the server's word. */
  awaits: (bill: T) => boolean
  /** The call that loads one of them, with what names it there. */
  url: string
  data: (bill: T) => object
  isPaid: (bill: T) => boolean
}

/**
 * For the `onAnswer` of a list: looks whether the server has heard of what was paid, one bill after the other, since it
 * hears at once of all that were paid together. Once one is paid, or none is waited for any more, the list looks again:
 * another window may have heard of it first, and what the server didn't hear of in time can be paid again.
 */
export function paymentWatch<T extends object>(options: PaymentWatch<T>): (answer: Answer) => void {
  const { list, awaits, url, data, isPaid } = options
  let timer = 0
  let turn = 0
  const watch = (bills: T[]) => {
    if (!bills.some(awaits)) return
    clearTimeout(timer)
    timer = window.setTimeout(look, AGAIN_AFTER)
  }
  async function look(): Promise<void> {
    const bills = list().records.filter(awaits)
    const bill = bills[turn++ % bills.length]
    const answer = bill && (await askAside<T>(url, data(bill)))
    if (!bill || (answer?.data && isPaid(answer.data))) await list().lookAgain()
    watch(list().records)
  }
  return (answer) => watch(rowsOf<T>(answer.data))
}
