// The server makes out a payable order for what the buyer wants to pay, and the pay screen takes the place of this one.
import { askWhetherPaid, billed, isUnderWay, type PaidFor, payScreen } from '#business/payments'
import {
  amountOpen,
  type FacOrderInfo,
  type FacOrderPayPlan,
  openAmong,
} from '#business/supplyOrders'
import { alert, showProgress } from '#kit'
import { type Answer, askAside, isCode, loadInPlace, networkError, save, t } from '#runtime'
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
  paidFor: PaidFor,
  { button, afterRefusal, signIn }: Payment,
): Promise<void> {
  await showProgress(askWhetherPaid(paidFor), t('common.txtLoading'))
  // Another window may have paid them since this one was loaded. With another bill they would be paid twice.
  if (isUnderWay(paidFor)) {
    await alert(t('pay.notPayable'))
    return void afterRefusal?.()
  }
  let answer: Answer<Bill> | undefined
  const orderId = () => answer?.data?.orderId
  const askForBill = () =>
    save<Bill>({
      url: `/fac/facOrderPayLog/${path}`,
      type: 'get',
      button,
      data: { ...data },
      success: (given) => {
        answer = given
      },
      error:
        signIn &&
        (({ status, statusText }) =>
          status === 401 ? signIn() : alert([networkError(statusText), t('save.msgTryAgain')])),
      // A refusal can name the bill that is open already.
      afterRefusal: () => orderId() || afterRefusal?.(),
    })
  const isMade = await askForBill()
  // After a lost answer the server only says that it has made the bill. Asked anew, it hands out the same one, or says
  // that the balance has paid it.
  if (isMade && !orderId() && (await askForBill()) && !orderId()) alert(t('save.msgTryAgain'))
  if (!orderId()) return
  billed(orderId(), paidFor)
  loadInPlace(payScreen(orderId()), true)
}

interface Share {
  useBalance: number
  /** Who holds the balance. */
  comId?: number
}

/** Both may have changed since the screen was loaded: what is left of the instalment, and what the buyer has. */
async function shareFor(plan: FacOrderPayPlan): Promise<Share | undefined> {
  const url = '/fac/facOrderInfo/loadFacOrderInfo'
  const answer = await showProgress(
    askAside<FacOrderInfo>(url, { id: plan.orderId }),
    t('common.txtLoading'),
  )
  const { comId, facOrderPayPlanList } = answer?.data ?? {}
  const now = facOrderPayPlanList?.find((each) => isCode(each.id, plan.id))
  const balance = Number(answer?.extra?.cusRef?.balanceAmount) || 0
  if (!now || balance <= 0) return { useBalance: 0 }
  // The server takes it from the balance only when it hears of the payment.
  const isSpent = () => isUnderWay({ balance: [comId] })
  const wasSpent = isSpent()
  if (wasSpent) {
    await askWhetherPaid({ balance: [comId] })
    if (!isSpent()) return shareFor(plan)
  }
  const useBalance = await shareOfBalance(amountOpen(now), wasSpent ? 0 : balance)
  if (useBalance === undefined) return undefined
  // Another window was faster.
  if (useBalance > 0 && isSpent()) return shareFor(plan)
  return { useBalance, comId }
}

/** The buyer says first how much of it the balance pays, as far as there is one. */
export async function payInstalment(plan: FacOrderPayPlan, payment: Payment): Promise<void> {
  const share = Number(payment.balance) > 0 ? await shareFor(plan) : { useBalance: 0 }
  if (!share) return
  const { useBalance, comId }: Share = share
  const paidFor = { ...openAmong([plan]), ...(useBalance > 0 && { balance: [comId] }) }
  await pay('repay', { id: plan.id, useBalance }, paidFor, payment)
}

/** All that a buyer hasn't paid one seller in time. */
export const payOverdue = (
  parties: { comId: string; cusComId?: string },
  plans: FacOrderPayPlan[],
  payment: Payment,
): Promise<void> => pay('batchRepay', parties, openAmong(plans), payment)
