// Several orders that their customer pays online at once, from the last look at them to the server's word that they
// are paid.
import { handOver, paymentWatch } from '#business/payments'
import {
  awaitsConfirmation,
  canBePaid,
  customerOrderCall,
  isPaid,
  type WorkOrderInfo,
} from '#business/workOrders'
import { alert } from '#kit'
import { ajax, disableButton, enableButton, isButtonEnabled, isOk, partOfSave, t } from '#runtime'
import { startPay } from '#runtime/services'
import type { BatchPayment } from './payment'

const loadOrder = customerOrderCall('loadCustomerWorkOrderInfo')

/** Pays them as `batchPayment` wants it. */
export async function payOnline(
  payment: BatchPayment,
  button: HTMLElement,
  signal: AbortSignal,
): Promise<boolean | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    return await payUnlessPaid(payment, signal)
  } finally {
    enableButton(button)
  }
}

async function payUnlessPaid(
  payment: BatchPayment,
  signal: AbortSignal,
): Promise<boolean | undefined> {
  const orderIds = payment.orderIds.split(',')
  // Somebody may have paid them since the list was loaded: in another window, or on another phone.
  const asked = orderIds.map((orderId) =>
    ajax<WorkOrderInfo>({ url: loadOrder, data: { orderId } }),
  )
  const answers = await partOfSave(Promise.all(asked))
  if (signal.aborted || answers.includes(undefined)) return undefined
  if (!answers.every((answer) => answer?.data && canBePaid(answer.data))) {
    // One of them may have been cancelled meanwhile.
    const refusal = answers.find((answer) => !isOk(answer))?.message
    await alert(refusal || t('listWorkOrderInfo.msgNotPayable'))
    return false
  }
  let isUnanswered = false
  const paid = await startPay(
    customerOrderCall('saveBatchPay'),
    payment,
    undefined,
    (failure) => {
      // One more tap is all that it takes.
      isUnanswered = failure?.status !== undefined
    },
    { signal, handOver: () => handOver({ workOrder: orderIds }) },
  )
  if (paid) return true
  return signal.aborted || isUnanswered ? undefined : false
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
