// Several orders that their customer pays online at once, up to the server's word that they are paid.
import type { ListScreen } from '#blocks/list'
import { notePaid, paymentWatch } from '#business/payments'
import {
  awaitsConfirmation,
  customerOrderCall,
  isPaid,
  type WorkOrderInfo,
} from '#business/workOrders'
import { type Answer, whileLocked } from '#runtime'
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
export const workOrderWatch = <T extends WorkOrderInfo>(
  list: () => ListScreen<T>,
): ((answer: Answer) => void) =>
  paymentWatch({
    list,
    awaits: awaitsConfirmation,
    url: loadOrder,
    data: ({ orderId }) => ({ orderId }),
    isPaid,
  })
