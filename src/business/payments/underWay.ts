// What has just been paid, until the server has heard of it.
//
// The payment service tells the payer at once and the server a moment later. Until then what is paid reads as unpaid: in
// every list, in other tabs, after a new sign-in. So whoever shows it, adds it up or offers it for payment asks here first.
// A payment that failed leaves nothing here: the server is asked how the bill stands, and it can be paid again.
import { addAmounts, getComId, keepOnDevice, keptOnDevice } from '#runtime'

/**
 * Numbers of what a payment is for; a top-up has that of the company that gets it. A balance has that of the company that
 * holds it: what a payment takes from it can't pay anything else.
 */
export type PaidFor = Partial<
  Record<'balance' | 'bill' | 'instalment' | 'statement' | 'topUp' | 'workOrder', unknown[]>
>

/**
 * `billed`: the server has made a bill, which nobody pays yet. `transfer`: somebody has begun a bank transfer for it,
 * which can wait long for a signature. `paid`: the payment service says so, and the server doesn't yet.
 */
type State = 'billed' | 'transfer' | 'paid'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
/** How long a state holds if nothing more is heard. A bill can be paid long after it was made. */
const lasts: Record<State, number> = {
  billed: 30 * DAY,
  transfer: 3 * DAY,
  paid: 10 * MINUTE,
}

interface Payment {
  state: State
  /** "bill 7001", "instalment 12" … */
  paidFor: string[]
  until: number
  /** A top-up: the balance that it leads to. */
  raisesTo?: number
}

/** Each company has a balance of its own with the holder, and a bookkeeper can work for several on one phone. */
const ownerOf = (kind: string) => (['balance', 'topUp'].includes(kind) ? ` of ${getComId()}` : '')

const marks = (paidFor: PaidFor): string[] =>
  Object.entries(paidFor).flatMap(([kind, ids]) => ids.map((id) => `${kind} ${id}${ownerOf(kind)}`))

const KEY = 'payments'
type Payments = Record<string, Payment>

function known(): Payments {
  const all = Object.entries(keptOnDevice<Payments>(KEY) ?? {})
  return Object.fromEntries(all.filter(([, { until }]) => until > Date.now()))
}

function put(name: string, state: State, paidFor: string[], raisesTo?: number): void {
  const payment: Payment = { state, paidFor, until: Date.now() + lasts[state], raisesTo }
  keepOnDevice(KEY, { ...known(), [name]: payment })
}

function forget(isOver: (name: string, payment: Payment) => boolean): void {
  const left = Object.entries(known()).filter(([name, payment]) => !isOver(name, payment))
  keepOnDevice(KEY, Object.fromEntries(left))
}

/**
 * The server has made a bill for something. Whoever pays the bill, on whichever screen, pays that, and whatever else the
 * server has handed out the same bill for.
 */
export function billed(orderId: unknown, paidFor: PaidFor): void {
  const [bill] = marks({ bill: [orderId] })
  const before = known()[bill!]?.paidFor ?? [bill!]
  put(bill!, 'billed', [...new Set([...before, ...marks(paidFor)])])
}

/** The payment service has told the payer that it is paid. */
export function notePaid(paidFor: PaidFor, raisesTo?: number): void {
  const bills = known()
  const all = marks(paidFor).flatMap((mark) => bills[mark]?.paidFor ?? mark)
  put(`paid ${Date.now()}`, 'paid', all, raisesTo)
}

const underWayFor = (wanted: PaidFor): Payment[] => {
  const sought = marks(wanted)
  return Object.values(known()).filter(
    ({ state, paidFor }) => state === 'paid' && sought.some((mark) => paidFor.includes(mark)),
  )
}

/** Whether any of these is paid already, although the server still says otherwise. */
export const isUnderWay = (wanted: PaidFor): boolean => underWayFor(wanted).length > 0

/** The numbers of the bills with which these are being paid: the server can be asked about them. */
export const billsUnderWay = (wanted: PaidFor): string[] => {
  const all = underWayFor(wanted).flatMap(({ paidFor }) => paidFor)
  return [...new Set(all)].flatMap((mark) => /^bill (.+)/.exec(mark)?.[1] ?? [])
}

const transferOf = (orderId: unknown) => `transfer ${orderId}`

/** Somebody takes the way to the bank's page. The bill can still be paid otherwise, and would then be paid twice. */
export const beginTransfer = (orderId: unknown): void =>
  put(transferOf(orderId), 'transfer', marks({ bill: [orderId] }))

export const hasTransfer = (orderId: unknown): boolean => transferOf(orderId) in known()

/** The server has heard how the payment of a bill has ended. */
export function settled(orderId: unknown): void {
  const [bill] = marks({ bill: [orderId] })
  forget((_, { paidFor }) => paidFor.includes(bill!))
}

/** So much is there by now: a top-up that leads to no more has arrived, also where the server names no bill for it. */
export function balanceIs(comId: unknown, balance: number): void {
  const [topUp] = marks({ topUp: [comId] })
  const there = addAmounts([balance])
  forget((_, { paidFor, raisesTo = Infinity }) => paidFor.includes(topUp!) && raisesTo <= there)
}
