// What a customer owes for work orders, and whether it can be paid now.
import { isCode, keepOnDevice, keptOnDevice, t, toFixed } from '#runtime'
import type { WorkOrderInfo } from './workOrder'

type Order = Partial<WorkOrderInfo>

/** What the washing costs. */
export const feeOf = ({ washingAmount }: Order): string => toFixed(Number(washingAmount) || 0, 2)

/** An order without the code is unpaid. */
export const isPaid = ({ payState }: Order): boolean => Boolean(Number(payState))

const PAID = 'paidWorkOrders'
const CONFIRMED_WITHIN = 10 * 60_000

function paidLately(): Record<string, number> {
  const entries = Object.entries(keptOnDevice<Record<string, number>>(PAID) ?? {})
  return Object.fromEntries(entries.filter(([, at]) => Date.now() - at < CONFIRMED_WITHIN))
}

/**
 * The payment service tells the payer at once and the server a moment later. Until the server has heard of it, the
 * orders still read as unpaid, also in other tabs and after a new sign-in, and must not be offered for payment a
 * second time.
 */
export function rememberPaid(orderIds: unknown[]): void {
  const now = Object.fromEntries(orderIds.map((id) => [String(id), Date.now()]))
  keepOnDevice(PAID, { ...paidLately(), ...now })
}

export const awaitsConfirmation = (order: Order): boolean =>
  !isPaid(order) && String(order.orderId) in paidLately()

export const canBePaid = (order: Order): boolean =>
  isCode(order.needPay, 1) && !isPaid(order) && !awaitsConfirmation(order)

/** How the fee of an order is paid, and whether it is. */
export function paymentName(order: Order): string {
  if (awaitsConfirmation(order)) return t('common.txtPayConfirming')
  if (isCode(order.needPay, 1)) return t(isPaid(order) ? 'common.txtPayed' : 'common.txtNotPay')
  if (isCode(order.billType, 1)) return t('listWorkOrderInfo.txtPayMonthly')
  return t(isPaid(order) ? 'listWorkOrderInfo.txtPayByBalance' : 'listWorkOrderInfo.txtPayNothing')
}
