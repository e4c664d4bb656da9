// What a customer owes for work orders, and whether it can be paid now.
import type { Facts } from '#blocks/decision'
import { isUnderWay } from '#business/payments'
import { isCode, money, t } from '#runtime'
import { orderTitle } from './rules'
import type { WorkOrderInfo } from './workOrder'

type Order = Partial<WorkOrderInfo>

/** What the washing costs. */
export const feeOf = ({ washingAmount }: Order): string => money(washingAmount)

/** An order without the code is unpaid. */
export const isPaid = ({ payState }: Order): boolean => Boolean(Number(payState))

export const awaitsConfirmation = (order: Order): boolean =>
  !isPaid(order) && isUnderWay({ workOrder: [order.orderId] })

export const canBePaid = (order: Order): boolean =>
  isCode(order.needPay, 1) && !isPaid(order) && !awaitsConfirmation(order)

/** How the fee of an order is paid, and whether it is. */
export function paymentName(order: Order): string {
  if (awaitsConfirmation(order)) return t('common.txtPayConfirming')
  if (isCode(order.needPay, 1)) return t(isPaid(order) ? 'common.txtPayed' : 'common.txtNotPay')
  if (isCode(order.billType, 1)) return t('listWorkOrderInfo.txtPayMonthly')
  return t(isPaid(order) ? 'listWorkOrderInfo.txtPayByBalance' : 'listWorkOrderInfo.txtPayNothing')
}

/** What an order costs, for those who pay it. */
export const owed = (order: Order): Facts => [
  [`${orderTitle(order)} ${t('showWorkOrderInfo.lblWashingAmount')}`, feeOf(order)],
]
