// What is to be paid for a contract's order, and when. The customer pays it here, one instalment after the other.
import type { FullContract } from '#business/contracts/goods'
import {
  amountDue,
  amountOpen,
  canPay,
  type FacOrderPayPlan,
  FacPayState,
  isDue,
  isOpen,
} from '#business/supplyOrders'
import { awaitedState, type PlanRow, planCard } from '#business/supplyOrders/plan'
import { payInstalment } from '#business/supplyOrders/repay'
import { alert, html, nothing } from '#kit'
import { isCode, isZero, money, t, toFixed } from '#runtime'
import type { Reload } from './contractView'

const text = (key: string) => t(`showContractInfo.${key}`)

/**
 * The order of the checks counts: Paid and Partly are settled by their code first, so only a plan
 * that is neither and yet not open is said to need no payment. What is left is open and unpaid.
 */
function stateOf(plan: FacOrderPayPlan): PlanRow['state'] {
  const { payState } = plan
  if (isCode(payState, FacPayState.Paid)) return { text: text('txtPayed'), look: 'good' }
  if (isCode(payState, FacPayState.Partly)) return { text: text('txtPayPart'), look: 'wait' }
  if (!isOpen(plan)) return { text: t('showFacOrder.txtNeedNotPay'), look: 'good' }
  return { text: text('txtNotPay'), look: 'bad' }
}

/**
 * Number zero is the first amount and has a name of its own; a planNo of 3 gives the label
 * followed by 3.
 */
const nameOf = (planNo: unknown) =>
  isZero(planNo) ? text('txtFirstAmount') : `${text('lblPlanNo')} ${planNo}`

/** `isInstalments`: the order is paid month by month, otherwise there is one sum for all of it. */
export function payPlan(contract: FullContract, isInstalments: boolean, reload: Reload) {
  const { facOrder, contractState } = contract
  const plans = facOrder?.facOrderPayPlanList
  // Past this line there is a facOrder, as the plans came out of it; the assertions below rest on
  // that.
  if (!plans?.length) return nothing
  const isSigned = isCode(contractState, 3)
  // Keeps the order of the plans, so the first entry is the one to be paid next. Nothing is
  // payable before the contract is signed, and an instalment has to be due as well.
  const payable = plans.filter(
    (plan) => isSigned && canPay(plan, facOrder!) && (!isInstalments || isDue(plan, facOrder!)),
  )

  // Every payable plan gets a button, but only the first one starts a payment; the others say that
  // the order has to be kept. Comparing by identity works because filter hands on the same
  // objects.
  const button = (plan: FacOrderPayPlan) =>
    html`<button
      type="button"
      class="btn btn-small btn-primary"
      @click=${({ currentTarget }: Event) =>
        plan === payable[0]
          ? payInstalment(plan, { button: currentTarget as HTMLElement, reload })
          : alert(text('msgSortError'))}
    >${t(isInstalments ? 'showFacOrder.btnToPay' : 'showFacOrder.btnPay')}</button>`

  const row = (plan: FacOrderPayPlan): PlanRow => {
    const { planNo, planDate, planAmount, overdueInterest, realAmount, completeDate } = plan
    const isLate = Number(overdueInterest) > 0
    // A missing payState becomes NaN, which is not above 0, and so counts as not begun.
    const isBegun = Number(plan.payState) > 0
    return {
      heading: isInstalments ? nameOf(planNo) : undefined,
      lines: [
        [text('lblPlanDate'), isInstalments && planDate],
        [text('lblPlanAmount'), money(planAmount)],
        [
          text('lblOverdueInterest'),
          isLate && html`<span class="bad">${money(overdueInterest)}</span>`,
        ],
        [
          text('lblNeedPayAmount'),
          (isInstalments || isLate) &&
            html`<span class=${isOpen(plan) ? 'bad' : nothing}>${toFixed(amountDue(plan), 2)}</span>`,
        ],
        [text('lblRealAmount'), isBegun && money(realAmount)],
        [
          t('showFacOrder.lblRest'),
          isBegun && isOpen(plan) && html`<span class="bad">${money(amountOpen(plan))}</span>`,
        ],
        [text('lblLastPayTime'), isBegun && completeDate],
      ],
      // Of instalments nothing is due before the contract is signed.
      state:
        awaitedState(plan) ?? (isSigned || isBegun || !isInstalments ? stateOf(plan) : undefined),
      isSettled: !isOpen(plan),
      button: payable.includes(plan) && button(plan),
    }
  }

  return planCard(text(isInstalments ? 'lblPayPlan' : 'lblPrepaid'), plans.map(row))
}
