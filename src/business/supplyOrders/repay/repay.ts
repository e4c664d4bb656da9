// The server makes out a payable order for what the buyer wants to pay, and the pay screen takes the place of this one.

import { amountOpen, type FacOrderPayPlan } from '#business/supplyOrders'
import { alert } from '#kit'
import { type Answer, fireReloadList, loadInPlace, save, t } from '#runtime'
import { shareOfBalance } from './shareOfBalance'

interface Payment {
  button: HTMLElement
  /** What the buyer has with the seller; it can pay a part. */
  balance?: unknown
  /** Shows how things stand after a refusal: it may have been paid in another window. */
  afterRefusal?: () => unknown
}

type Bill = { orderId?: number } | undefined

async function pay(path: string, data: object, { button, afterRefusal }: Payment): Promise<void> {
  let answer: Answer<Bill> | undefined
  const askForBill = () =>
    save<Bill>({
      ...{ url: `/fac/facOrderPayLog/${path}`, type: 'get', button, data: { ...data } },
      success: (given) => {
        answer = given
      },
    })
  const isMade = await askForBill()
  // After a lost answer the server only says that it has made the bill. Asked anew, it hands out the same one.
  if (isMade && !answer?.data?.orderId) await askForBill()
  const orderId = answer?.data?.orderId
  // A refusal can name the bill that is open already.
  if (orderId) {
    fireReloadList()
    const query = `orderId=${encodeURIComponent(orderId)}&autoPay=1`
    loadInPlace(`/html/order/orderInfo/showOrderInfo.html?${query}`, true)
  } else if (isMade) alert(t('save.msgTryAgain'))
  else afterRefusal?.()
}

/** The buyer says first how much of it the balance pays, as far as there is one. */
export async function payInstalment(plan: FacOrderPayPlan, payment: Payment): Promise<void> {
  const balance = Number(payment.balance) || 0
  const useBalance = balance > 0 ? await shareOfBalance(amountOpen(plan), balance) : 0
  if (useBalance !== undefined) await pay('repay', { id: plan.id, useBalance }, payment)
}

/** All that a buyer hasn't paid one seller in time. */
export const payOverdue = (
  parties: { comId: string; cusComId?: string },
  payment: Payment,
): Promise<void> => pay('batchRepay', parties, payment)
