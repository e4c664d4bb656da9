// Several orders that their customer pays online at once, up to the server's word that they are paid.
import { notePaid, paymentWatch } from '#business/payments'
import {
  awaitsConfirmation,
  customerOrderCall,
  isPaid,
  type WorkOrderInfo,
} from '#business/workOrders'
import { disableButton, enableButton, isButtonEnabled } from '#runtime'
import { startPay } from '#runtime/services'
import type { BatchPayment } from './payment'

const loadOrder = customerOrderCall('loadCustomerWorkOrderInfo')

/** Pays them as `batchPayment` wants it. */
export async function payOnline(
  payment: BatchPayment,
  button: HTMLElement,
  signal: AbortSignal,
): Promise<true | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    const url = customerOrderCall('saveBatchPay')
    if (!(await startPay(url, payment, undefined, undefined, { signal }))) return undefined
    notePaid({ workOrder: payment.orderIds.split(',') })
    return true
  } finally {
    enableButton(button)
  }
}

/** Looks whether the server has heard of what was paid; see `paymentWatch`. */
export const workOrderWatch = (orders: () => WorkOrderInfo[], redraw: () => void): (() => void) =>
  paymentWatch({
    waiting: () => orders().filter(awaitsConfirmation),
    url: loadOrder,
    data: ({ orderId }) => ({ orderId }),
    isPaid,
    show: (order) => {
      order.payState = 1
      redraw()
    },
    ended: redraw,
  })
