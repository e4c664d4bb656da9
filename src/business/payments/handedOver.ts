// Bills whose payment was put into the payer's hands, until the server has heard of it.
import { keepOnDevice, keptOnDevice, requestQuietly } from '#runtime'

/** How long the server's word is waited for: once the payer has paid, and while nobody knows. */
const PAID_WITHIN = 10 * 60_000
const UNKNOWN_WITHIN = 2 * 60_000
const AGAIN_AFTER = 3000

/**
 * The payment service tells the payer at once and the server a moment later, and the page perhaps never. Until then a
 * bill still reads as unpaid, also in other tabs and after a new sign-in, and must not be offered for payment again.
 */
export class HandedOver {
  /** `name`: of one kind of bill, whose numbers are unlike each other. */
  constructor(private readonly name: string) {}

  /** Each with the time until which it may turn out to be paid. */
  private get all(): Record<string, number> {
    const entries = Object.entries(keptOnDevice<Record<string, number>>(this.name) ?? {})
    return Object.fromEntries(entries.filter(([, until]) => until > Date.now()))
  }

  has(id: unknown): boolean {
    return String(id) in this.all
  }

  /**
   * To be called just before the payer gets these bills; what comes back, with how it went. Only a payer who gives up
   * frees them at once.
   */
  add(ids: unknown[]): (outcome: string) => void {
    let until = 0
    const wait = (time: number) => {
      until = Date.now() + time
      const all = this.all
      for (const id of ids) all[String(id)] = Math.max(until, all[String(id)] ?? 0)
      keepOnDevice(this.name, all)
    }
    wait(UNKNOWN_WITHIN)
    return (outcome) => {
      if (outcome !== 'cancel') return wait(outcome === 'ok' ? PAID_WITHIN : UNKNOWN_WITHIN)
      // What another window has handed over since then stays.
      const others = Object.entries(this.all).filter(
        ([id, time]) => time !== until || !ids.map(String).includes(id),
      )
      keepOnDevice(this.name, Object.fromEntries(others))
    }
  }
}

export interface PaymentWatch<T> {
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
  const watch = () => {
    clearTimeout(timer)
    timer = window.setTimeout(look, AGAIN_AFTER)
  }
  async function look(): Promise<void> {
    const bills = waiting()
    const bill = bills[turn++ % bills.length]
    if (!bill) return ended()
    const answer = await requestQuietly<T>(url, data(bill))
    if (typeof answer === 'string' || !answer.data || !isPaid(answer.data)) return watch()
    show(bill, answer.data)
    return look()
  }
  return watch
}
