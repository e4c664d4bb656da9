// Money moves: a payment is booked for a payable order, and carries on to whatever the order bills.
import type { OrderInfo, OrderPayLog, PayType } from '#business/payments'
import { now } from './calendar'
import { cents } from './money'
import type { World } from './world'

/** What is still to be paid of it. */
export const amountDue = ({ orderAmount, interestAmount, realPayAmount }: OrderInfo): number =>
  cents(orderAmount + interestAmount - realPayAmount)

/** Runs after each payment; the order stands as the payment has left it. */
type Consequence = (world: World, order: OrderInfo, payment: OrderPayLog) => void

const consequences = new Map<string, Consequence>()

/**
 * What else a payment changes is told by the file that keeps those records, under a name of its own:
 *
 *   carriesOn('workOrders', (world, order, payment) => { … })
 */
export const carriesOn = (name: string, consequence: Consequence): void =>
  void consequences.set(name, consequence)

interface Received {
  payType: PayType
  /** Who paid, or booked the payment. */
  nickname: string
  /** All that is due, unless told otherwise. */
  amount?: number
  /** Nothing more is asked for, although less was paid. */
  isSettled?: boolean
  /** Now, unless told otherwise. */
  payTime?: string
}

export function pay(world: World, order: OrderInfo, received: Received): OrderPayLog {
  const { payType, nickname, amount = amountDue(order), isSettled, payTime = now() } = received
  const payment: OrderPayLog = { payAmount: amount, payTime, payType, nickname }
  order.orderPayLogs.push(payment)
  order.realPayAmount = cents(order.realPayAmount + amount)
  const isPaid = isSettled || amountDue(order) <= 0
  Object.assign(
    order,
    { payTime, payType, updateTime: payTime },
    isPaid
      ? { orderState: 2, orderStateName: '已支付', payState: 1, payStateName: '已支付' }
      : { payState: 2, payStateName: '部分支付' },
  )
  for (const consequence of consequences.values()) consequence(world, order, payment)
  return payment
}
