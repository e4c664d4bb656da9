// What can be done about an instalment: its buyer pays it online, its seller books what has come in otherwise.
import { bookManually } from '#business/payments/manualPayment'
import {
  amountOpen,
  canBook,
  canPay,
  type FacOrderPayPlan,
  isOpen,
  isVoid,
} from '#business/supplyOrders'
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

export const pay = ({ reload, withBalance, when, ...step }: PayStep): PlanStep => ({
  text: text('btnPay'),
  ...step,
  when: (plan, order) => isSigned(order) && canPay(plan, order) && (when?.(plan, order) ?? true),
  tap: (plan, button, { terms }) =>
    payInstalment(plan, {
      button,
      afterRefusal: reload,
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
  when: (plan, order) => isSigned(order) && canBook(plan, order) && when(plan, order),
  isNext,
  tap: (plan, _, order) => bookInstalment(plan, order, reload),
})

export const bookInstalment = (
  { id: planId }: FacOrderPayPlan,
  shown: ShownOrder,
  reload: Reload,
): Promise<void> =>
  bookManually<ShownOrder>({
    shown,
    url: '/fac/facOrderInfo/savePayPlanManual',
    data: { planId },
    names: { amount: 'amount' },
    bill: {
      url: '/fac/facOrderInfo/loadFacOrderInfo',
      data: { id: shown.id },
      owed(order) {
        const plan = order.facOrderPayPlanList.find((each) => isCode(each.id, planId))
        const outstanding = plan && isOpen(plan) ? Math.max(amountOpen(plan), 0) : 0
        return {
          name: [order.cusComName, plan && instalmentName(plan, order)],
          outstanding,
          awaitsWord: !outstanding && !!plan && isOpen(plan),
          paid: plan?.realAmount,
          isClosed: !plan || isVoid(order),
        }
      },
    },
    mayExceed: true,
    question: text('msgConfirmSaveRepay'),
    reload,
  })
