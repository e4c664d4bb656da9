// What can be done about an instalment: its buyer pays it online, its seller books what has come in otherwise.
import { bookManually } from '#business/payments/manualPayment'
import { amountDue, type FacOrderPayPlan, isOpen } from '#business/supplyOrders'
import { payInstalment } from '#business/supplyOrders/repay'
import { isCode, ownScreen, t } from '#runtime'
import type { PlanStep } from './plan'
import { isOwn, isSigned, type Reload, type ShownOrder } from './shownOrder'

const text = (key: string) => t(`showFacOrder.${key}`)

interface PayStep extends Partial<PlanStep> {
  reload: Reload
  /** A part can be paid from what the buyer has with the seller. */
  withBalance?: boolean
}

/** What is left of an instalment can be paid, too. */
export const pay = ({ reload, withBalance, when, ...step }: PayStep): PlanStep => ({
  text: text('btnPay'),
  ...step,
  when: (plan, order) =>
    isSigned(order) &&
    isOpen(plan) &&
    Number(plan.planAmount) > 0 &&
    isOwn(order.cusComId) &&
    (when?.(plan, order) ?? true),
  tap: (plan, button, { terms }) =>
    payInstalment(plan, {
      ...{ button, afterRefusal: reload },
      balance: withBalance ? terms?.balanceAmount : 0,
    }),
})

interface BookStep {
  reload: Reload
  when: PlanStep['when']
  isNext?: PlanStep['isNext']
}

export const book = ({ reload, when, isNext }: BookStep): PlanStep => ({
  text: text('btnManualPay'),
  css: '',
  when: (plan, order) => isSigned(order) && isOpen(plan) && when(plan, order),
  isNext,
  tap: (plan, button, order) => bookInstalment(plan, button, order, reload),
})

export const bookInstalment = (
  { id: planId }: FacOrderPayPlan,
  button: HTMLElement,
  { id }: ShownOrder,
  reload: Reload,
): Promise<void> =>
  bookManually<ShownOrder>(
    {
      url: '/fac/facOrderInfo/savePayPlanManual',
      data: { planId },
      names: { amount: 'amount' },
      bill: {
        url: '/fac/facOrderInfo/loadFacOrderInfo',
        data: { id },
        owed({ facOrderPayPlanList }) {
          const plan = facOrderPayPlanList.find((each) => isCode(each.id, planId))
          const paid = plan?.realAmount
          return { due: plan && isOpen(plan) ? amountDue(plan) : paid, paid }
        },
      },
      mayExceed: true,
      question: text('msgConfirmSaveRepay'),
      seenIn: ownScreen(location.href),
      reload,
    },
    button,
  )
