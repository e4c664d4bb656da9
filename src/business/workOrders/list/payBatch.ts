// Several orders that their customer pays online at once, up to the server's word that they are paid.
import { notePaid, paymentWatch } from '#business/payments'
import {
  awaitsConfirmation,
  customerOrderCall,
  isPaid,
  type WorkOrderInfo,
} from '#business/workOrders'
import { whileLocked } from '#runtime'
import { startPay } from '#runtime/services'
import type { BatchPayment } from './payment'

const loadOrder = customerOrderCall('loadCustomerWorkOrderInfo')

/** Pays them as `batchPayment` wants it. */
export const payBatch = (
  payment: BatchPayment,
  button: HTMLElement,
  signal: AbortSignal,
): Promise<boolean | undefined> =>
  whileLocked(button, async () => {
    const { paid } = await startPay(customerOrderCall('saveBatchPay'), payment, { signal })
    if (paid) notePaid({ workOrder: payment.orderIds.split(',') })
    return Boolean(paid)
  })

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
