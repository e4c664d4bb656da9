// The server makes out a payable order for what the buyer wants to pay, and the pay screen takes the place of this one.
import { askWhetherPaid, billed, isUnderWay, orderScreen, type PaidFor } from '#business/payments'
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
  addAmounts,
  askAside,
  isCode,
  loadInPlace,
  networkError,
  save,
  t,
  watchHeldBack,
} from '#runtime'
import { canPayOnline } from '#runtime/services'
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

async function notPayable(afterRefusal?: () => unknown): Promise<void> {
  await alert(t('pay.notPayable'))
  afterRefusal?.()
}

/** `toPay` is the sum that the user has in sight. */
async function pay(
  path: string,
  data: object,
  toPay: number,
  paidFor: PaidFor,
  { button, afterRefusal, signIn }: Payment,
): Promise<void> {
  // The bill would stand open, and couldn't be paid here. What the balance pays needs nothing else.
  if (toPay > 0 && !canPayOnline()) return alert(t('pay.elsewhere'))
  await showProgress(askWhetherPaid(paidFor), t('common.txtLoading'))
  // Another window may have paid them since this one was loaded. With another bill they would be paid twice.
  if (isUnderWay(paidFor)) return notPayable(afterRefusal)
  const isCalledOff = watchHeldBack()
  let answer: Answer<Bill> | undefined
  const orderId = () => answer?.data?.orderId
  const askForBill = () =>
    save<Bill>({
      url: `/fac/facOrderPayLog/${path}`,
      type: 'get',
      button,
      data: { ...data },
      // The pay screen compares the bill with what the user has in sight.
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
  // Whoever wanted to leave meanwhile finds the bill, and isn't asked for the money.
  loadInPlace(orderScreen(orderId(), isCalledOff() ? undefined : toPay), true)
}

interface Share {
  useBalance: number
  /** What the buyer pays besides. */
  toPay: number
  /** Who holds the balance. */
  comId?: number
}

const withoutBalance = (plan: FacOrderPayPlan): Share => ({
  useBalance: 0,
  toPay: amountOpen(plan),
})

/** Both may have changed since the screen was loaded: what is left of the instalment, and what the buyer has. */
async function shareFor(plan: FacOrderPayPlan): Promise<Share | 'paid' | undefined> {
  const url = '/fac/facOrderInfo/loadFacOrderInfo'
  const answer = await showProgress(
    askAside<FacOrderInfo>(url, { id: plan.orderId }),
    t('common.txtLoading'),
  )
  if (!answer) return withoutBalance(plan)
  const { comId, facOrderPayPlanList } = answer.data ?? {}
  const now = facOrderPayPlanList?.find((each) => isCode(each.id, plan.id))
  // An earlier try whose answer got lost may have paid it, or the seller has booked it.
  if (now && !isOpen(now)) return 'paid'
  const balance = Number(answer.extra?.cusRef?.balanceAmount) || 0
  if (!now || balance <= 0) return withoutBalance(plan)
  // The server takes it from the balance only when it hears of the payment.
  const isSpent = () => isUnderWay({ balance: [comId] })
  const wasSpent = isSpent()
  if (wasSpent) {
    await askWhetherPaid({ balance: [comId] })
    if (!isSpent()) return shareFor(plan)
  }
  const available = wasSpent ? 0 : balance
  // `pay` says that the rest can't be paid here, before anybody has thought about shares.
  if (available < amountOpen(now) && !canPayOnline()) return withoutBalance(now)
  const useBalance = await shareOfBalance(amountOpen(now), available)
  if (useBalance === undefined) return undefined
  // Another window was faster.
  if (useBalance > 0 && isSpent()) return shareFor(plan)
  return { useBalance, toPay: addAmounts([amountOpen(now), -useBalance]), comId }
}

/** The buyer says first how much of it the balance pays, as far as there is one. */
export async function payInstalment(plan: FacOrderPayPlan, payment: Payment): Promise<void> {
  const share = Number(payment.balance) > 0 ? await shareFor(plan) : withoutBalance(plan)
  if (share === 'paid') return notPayable(payment.afterRefusal)
  if (!share) return
  const { useBalance, toPay, comId } = share
  const paidFor = { ...openAmong([plan]), ...(useBalance > 0 && { balance: [comId] }) }
  await pay('repay', { id: plan.id, useBalance }, toPay, paidFor, payment)
}

/** All that a buyer hasn't paid one seller in time. */
export const payOverdue = (
  parties: { comId: string; cusComId?: string },
  plans: FacOrderPayPlan[],
  payment: Payment,
): Promise<void> =>
  pay('batchRepay', parties, addAmounts(plans.map(amountOpen)), openAmong(plans), payment)
