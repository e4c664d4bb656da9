// What can be done about an instalment: its buyer pays it online, its seller books what has come in otherwise.
import { isUnpaid } from '#business/payments'
import { bookManually } from '#business/payments/manualPayment'
import { amountOpen, canPay, type FacOrderPayPlan, takesMoney } from '#business/supplyOrders'
import { instalmentName } from '#business/supplyOrders/plan'
import { payInstalment } from '#business/supplyOrders/repay'
import { isCode, t } from '#runtime'
import type { PlanStep } from './plan'
import { isSigned, type Reload, type ShownOrder } from './shownOrder'

const text = (key: string) => t(`showFacOrder.${key}`)

interface PayStep extends Partial<PlanStep> {
  reload: Reload
  /** A part can be paid from what the buyer has with the seller. */
  withBalance?: boolean
}

/** The rest of one that is paid in part is its seller's to book, and holds nobody up. */
export const pay = ({ reload, withBalance, when, ...step }: PayStep): PlanStep => ({
  text: text('btnPay'),
  ...step,
  when: (plan, order) =>
    isSigned(order) && isUnpaid(plan) && canPay(plan, order) && (when?.(plan, order) ?? true),
  tap: (plan, button, { comId, terms }) =>
    payInstalment(plan, {
      button,
      reload,
      balance: withBalance ? { comId, amount: terms?.balanceAmount } : undefined,
    }),
})

interface BookStep extends Partial<PlanStep> {
  reload: Reload
  when: PlanStep['when']
  settledBy?: 'switch' | 'choice'
}

export const book = ({ reload, when, settledBy, ...step }: BookStep): PlanStep => ({
  text: text('btnManualPay'),
  css: '',
  ...step,
  when: (plan, order) => isSigned(order) && takesMoney(plan, order) && when(plan, order),
  tap: (plan, _, order) => bookInstalment(plan, order, reload, settledBy),
})

export const bookInstalment = (
  { id: planId }: FacOrderPayPlan,
  shown: ShownOrder,
  reload: Reload,
  settledBy: 'switch' | 'choice' = 'switch',
): void =>
  bookManually<ShownOrder>({
    shown,
    url: '/fac/facOrderInfo/savePayPlanManual',
    data: { planId },
    amountName: 'amount',
    bill: {
      url: '/fac/facOrderInfo/loadFacOrderInfo',
      data: { id: shown.id },
      owed(order) {
        const plan = order.facOrderPayPlanList.find((each) => isCode(each.id, planId))
        return {
          name: [order.cusComName, plan && instalmentName(plan, order)],
          outstanding: plan ? amountOpen(plan) : 0,
          paid: plan?.realAmount,
        }
      },
    },
    anyAmount: true,
    settledBy,
    question: text('msgConfirmSaveRepay'),
    reload,
  })
