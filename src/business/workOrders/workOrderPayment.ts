// What a customer owes for work orders, and whether it can be paid now.
import { isCode, keepOnDevice, keptOnDevice, t, toFixed } from '#runtime'
import type { WorkOrderInfo } from './workOrder'

type Order = Partial<WorkOrderInfo>

/** What the washing costs. */
export const feeOf = ({ washingAmount }: Order): string => toFixed(Number(washingAmount) || 0, 2)

/** An order without the code is unpaid. */
export const isPaid = ({ payState }: Order): boolean => Boolean(Number(payState))

const HANDED_OVER = 'handedOverWorkOrders'
/** How long the server's word is waited for: once the payer has paid, and while nobody knows. */
const PAID_WITHIN = 10 * 60_000
const UNKNOWN_WITHIN = 2 * 60_000

/** Orders whose payment was put into the payer's hands, each with the time until which it may turn out to be paid. */
function handedOver(): Record<string, number> {
  const entries = Object.entries(keptOnDevice<Record<string, number>>(HANDED_OVER) ?? {})
  return Object.fromEntries(entries.filter(([, until]) => until > Date.now()))
}

/**
 * To be called just before these orders are in the payer's hands; what comes back, with how it went. The payment service
 * tells the payer at once and the server a moment later, and the page perhaps never. Until the server has heard of it,
 * the orders still read as unpaid, also in other tabs and after a new sign-in, and must not be offered for payment a
 * second time. Only a payer who gives up frees them at once.
 */
export function handOver(orderIds: unknown[]): (outcome: string) => void {
  let until = 0
  const wait = (time: number) => {
    until = Date.now() + time
    const orders = handedOver()
    for (const id of orderIds) orders[String(id)] = Math.max(until, orders[String(id)] ?? 0)
    keepOnDevice(HANDED_OVER, orders)
  }
  wait(UNKNOWN_WITHIN)
  return (outcome) => {
    if (outcome !== 'cancel') return wait(outcome === 'ok' ? PAID_WITHIN : UNKNOWN_WITHIN)
    // What another window has handed over since then stays.
    const others = Object.entries(handedOver()).filter(
      ([id, time]) => time !== until || !orderIds.map(String).includes(id),
    )
    keepOnDevice(HANDED_OVER, Object.fromEntries(others))
  }
}

export const awaitsConfirmation = (order: Order): boolean =>
  !isPaid(order) && String(order.orderId) in handedOver()

export const canBePaid = (order: Order): boolean =>
  isCode(order.needPay, 1) && !isPaid(order) && !awaitsConfirmation(order)

/** How the fee of an order is paid, and whether it is. */
export function paymentName(order: Order): string {
  if (awaitsConfirmation(order)) return t('common.txtPayConfirming')
  if (isCode(order.needPay, 1)) return t(isPaid(order) ? 'common.txtPayed' : 'common.txtNotPay')
  if (isCode(order.billType, 1)) return t('listWorkOrderInfo.txtPayMonthly')
  return t(isPaid(order) ? 'listWorkOrderInfo.txtPayByBalance' : 'listWorkOrderInfo.txtPayNothing')
}
