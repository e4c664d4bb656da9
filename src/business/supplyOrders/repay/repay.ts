// The server makes out a payable order for what the buyer wants to pay, and the pay screen takes the place of this one.
import { askWhetherPaid, billed, isUnderWay, type PaidFor, payScreen } from '#business/payments'
import { amountOpen, type FacOrderPayPlan, openAmong } from '#business/supplyOrders'
import { alert, showProgress } from '#kit'
import { loadInPlace, networkError, save, t } from '#runtime'
import { shareOfBalance } from './shareOfBalance'

interface Payment {
  button: HTMLElement
  /** What the buyer has with a seller; it can pay a part. */
  balance?: { comId: unknown; amount: unknown }
  /** Shows how things stand when there is no bill to pay: the balance may have paid it all, or another window. */
  reload: () => unknown
  /** On a screen for guests, where a login that has ended isn't told: leads to a new one. */
  signIn?: () => unknown
}

async function pay(
  path: string,
  data: object,
  paidFor: PaidFor,
  { button, reload, signIn }: Payment,
): Promise<void> {
  await showProgress(askWhetherPaid(paidFor), t('common.txtLoading'))
  // Another window may have paid them since this one was loaded. With another bill they would be paid twice.
  if (isUnderWay(paidFor)) {
    await alert(t('pay.notPayable'))
    return void reload()
  }
  let isAnswered = false
  let orderId: number | undefined
  const isMade = await save<{ orderId?: number } | undefined>({
    url: `/fac/facOrderPayLog/${path}`,
    type: 'get',
    button,
    data,
    // A refusal can name the bill that is open already.
    success: ({ data: bill }) => {
      isAnswered = true
      orderId = bill?.orderId
    },
    error:
      signIn &&
      (({ status, statusText }) =>
        status === 401 ? signIn() : alert([networkError(statusText), t('save.msgTryAgain')])),
  })
  if (orderId) {
    billed(orderId, paidFor)
    loadInPlace(payScreen(orderId), true)
  } else if (isAnswered) {
    // Unsaid, the next instalment, which then stands in its place, would be paid for this one.
    if (isMade) await alert(t('pay.noBill'))
    reload()
  }
}

/** The buyer says first how much of it the balance pays, as far as there is one. */
export async function payInstalment(plan: FacOrderPayPlan, payment: Payment): Promise<void> {
  const { comId, amount } = payment.balance ?? {}
  // The server takes it from the balance only when it hears of the payment.
  const fromBalance: PaidFor = { balance: [comId] }
  await showProgress(askWhetherPaid(fromBalance), t('common.txtLoading'))
  const available = isUnderWay(fromBalance) ? 0 : Number(amount) || 0
  const useBalance = available > 0 ? await shareOfBalance(amountOpen(plan), available) : 0
  if (useBalance === undefined) return
  const paidFor = { ...openAmong([plan]), ...(useBalance > 0 && fromBalance) }
  await pay('repay', { id: plan.id, useBalance }, paidFor, payment)
}

/** All that a buyer hasn't paid one seller in time. */
export const payOverdue = (
  parties: { comId: string; cusComId?: string },
  plans: FacOrderPayPlan[],
  payment: Payment,
): Promise<void> => pay('batchRepay', parties, openAmong(plans), payment)
