// The server makes out a payable order for what the buyer wants to pay, and the pay screen takes the place of this one.

import { askWhetherPaid, billed, isUnderWay } from '#business/payments'
import {
  amountOpen,
  type FacOrderInfo,
  type FacOrderPayPlan,
  isOpen,
  openAmong,
} from '#business/supplyOrders'
import { alert, showProgress } from '#kit'
import {
  type Answer,
  fireReloadList,
  isCode,
  load,
  loadInPlace,
  networkError,
  save,
  t,
} from '#runtime'
import { shareOfBalance } from './shareOfBalance'

interface Payment {
  button: HTMLElement
  /** What the buyer has with the seller; it can pay a part. */
  balance?: unknown
  /** Shows how things stand after a refusal: it may have been paid in another window. */
  afterRefusal?: () => unknown
  /** On a screen for guests, where a login that has ended isn't told: leads to a new one. */
  signIn?: () => unknown
}

type Bill = { orderId?: number } | undefined

async function pay(
  path: string,
  data: object,
  plans: FacOrderPayPlan[],
  { button, afterRefusal, signIn }: Payment,
): Promise<void> {
  const paidFor = openAmong(plans)
  await askWhetherPaid(paidFor)
  // Another window may have paid them since this one was loaded. With another bill they would be paid twice.
  if (isUnderWay(paidFor)) {
    await alert(t('pay.notPayable'))
    return void afterRefusal?.()
  }
  let answer: Answer<Bill> | undefined
  const orderId = () => answer?.data?.orderId
  const askForBill = () =>
    save<Bill>({
      ...{ url: `/fac/facOrderPayLog/${path}`, type: 'get', button, data: { ...data } },
      success: (given) => {
        answer = given
      },
      error:
        signIn &&
        (({ status, statusText }) => (status === 401 ? signIn() : alert(networkError(statusText)))),
      // A refusal can name the bill that is open already.
      afterRefusal: () => orderId() || afterRefusal?.(),
    })
  const isMade = await askForBill()
  // After a lost answer the server only says that it has made the bill. Asked anew, it hands out the same one, or says
  // that the balance has paid it.
  if (isMade && !orderId() && (await askForBill()) && !orderId()) alert(t('save.msgTryAgain'))
  if (!orderId()) return
  billed(orderId(), paidFor)
  fireReloadList()
  const query = `orderId=${encodeURIComponent(orderId()!)}&autoPay=1`
  loadInPlace(`/html/order/orderInfo/showOrderInfo.html?${query}`, true)
}

/** Both may have changed since the screen was loaded: what is left of the instalment, and what the buyer has. */
async function balanceFor({ id, orderId }: FacOrderPayPlan): Promise<number | undefined> {
  const url = '/fac/facOrderInfo/loadFacOrderInfo'
  const answer = await showProgress(
    load<FacOrderInfo>(url, { id: orderId }),
    t('common.txtLoading'),
  )
  if (!answer) return undefined
  const plan = answer.data?.facOrderPayPlanList?.find((each) => isCode(each.id, id))
  const balance = Number(answer.extra?.cusRef?.balanceAmount) || 0
  return plan && isOpen(plan) && balance > 0 ? shareOfBalance(amountOpen(plan), balance) : 0
}

/** The buyer says first how much of it the balance pays, as far as there is one. */
export async function payInstalment(plan: FacOrderPayPlan, payment: Payment): Promise<void> {
  const hasBalance = Number(payment.balance) > 0
  const useBalance = hasBalance ? await balanceFor(plan) : 0
  if (useBalance !== undefined) await pay('repay', { id: plan.id, useBalance }, [plan], payment)
}

/** All that a buyer hasn't paid one seller in time. */
export const payOverdue = (
  parties: { comId: string; cusComId?: string },
  plans: FacOrderPayPlan[],
  payment: Payment,
): Promise<void> => pay('batchRepay', parties, plans, payment)
