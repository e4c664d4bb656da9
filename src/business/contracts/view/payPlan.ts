// What is to be paid for a contract's order, and when. The customer pays it here, one instalment after the other.
import { type FacOrderPayPlan, FacPayState, isDue, isOpen } from '#business/supplyOrders'
import { payInstalment } from '#business/supplyOrders/repay'
import { alert, html, nothing } from '#kit'
import { addAmounts, isCode, t, toFixed } from '#runtime'
import type { Reload } from './contractView'
import { isOwn, type ShownContract } from './shownContract'

const text = (key: string) => t(`showContractInfo.${key}`)
const money = (...amounts: unknown[]) => toFixed(addAmounts(amounts), 2)

function stateOf({ payState }: FacOrderPayPlan) {
  if (isCode(payState, FacPayState.Paid))
    return html`<span class="tag tag-good">${text('txtPayed')}</span>`
  if (isCode(payState, FacPayState.Partly))
    return html`<span class="tag tag-wait">${text('txtPayPart')}</span>`
  return html`<span class="tag tag-bad">${t('showFacOrder.txtNotPay')}</span>`
}

const nameOf = (planNo: unknown) =>
  isCode(planNo, 0) ? text('txtFirstAmount') : `${text('lblPlanNo')} ${planNo}`

/** `isInstalments`: the order is paid month by month, otherwise there is one sum for all of it. */
export function payPlan(contract: ShownContract, isInstalments: boolean, reload: Reload) {
  const { facOrder, contractState } = contract
  const plans = facOrder?.facOrderPayPlanList
  if (!plans?.length) return nothing
  const isSigned = isCode(contractState, 3)
  const isPayer = isOwn(facOrder!.cusComId)
  const payable = plans.filter(
    (plan) => isSigned && isPayer && isOpen(plan) && (!isInstalments || isDue(plan, facOrder!)),
  )

  const button = (plan: FacOrderPayPlan) =>
    html`<button
      type="button"
      class="btn btn-small btn-primary"
      @click=${({ currentTarget }: Event) =>
        plan === payable[0]
          ? payInstalment(plan, { button: currentTarget as HTMLElement, afterRefusal: reload })
          : alert(text('msgSortError'))}
    >${t('showFacOrder.btnToPay')}</button>`

  const row = (plan: FacOrderPayPlan) => {
    const { planNo, planDate, planAmount, overdueInterest, realAmount, completeDate } = plan
    const isLate = Number(overdueInterest) > 0
    const isBegun = Number(plan.payState) > 0
    const lines: [key: string, value: unknown][] = [
      ...(isInstalments ? [['lblPlanDate', planDate] as [string, string]] : []),
      ['lblPlanAmount', money(planAmount)],
      ['lblOverdueInterest', isLate && html`<span class="bad">${money(overdueInterest)}</span>`],
      [
        'lblNeedPayAmount',
        (isInstalments || isLate) &&
          html`<span class=${isOpen(plan) ? 'bad' : nothing}>${money(planAmount, overdueInterest)}</span>`,
      ],
      ['lblRealAmount', isBegun && money(realAmount)],
      ['lblLastPayTime', isBegun && completeDate],
    ]
    return html`<li class="list-item">
      <div>
        ${isInstalments ? html`<h3>${nameOf(planNo)}</h3>` : nothing}
        ${lines.map(([key, value]) => (value ? html`<p>${text(key)}：${value}</p>` : nothing))}
      </div>
      <div class="side">
        ${isSigned || isBegun ? html`<p>${stateOf(plan)}</p>` : nothing}
        ${payable.includes(plan) ? button(plan) : nothing}
      </div>
    </li>`
  }

  return html`<details class="card pay-plan" open>
    <summary>${text(isInstalments ? 'lblPayPlan' : 'lblPrepaid')}</summary>
    <ol class="contract-entries">${plans.map(row)}</ol>
  </details>`
}
