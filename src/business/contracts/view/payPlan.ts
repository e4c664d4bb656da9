// What is to be paid for a contract's order, and when. The customer pays it here, one instalment after the other.
import { type FacOrderInfo, type FacOrderPayPlan, FacPayState } from '#business/supplyOrders'
import { alert, html, nothing } from '#kit'
import { addAmounts, fireReloadList, format, isCode, loadInPlace, save, t, toFixed } from '#runtime'
import type { Reload } from './contractView'
import { isOwn, type ShownContract } from './shownContract'

const text = (key: string) => t(`showContractInfo.${key}`)
const money = (...amounts: unknown[]) => toFixed(addAmounts(amounts), 2)

const isOpen = ({ payState }: FacOrderPayPlan) => !isCode(payState, FacPayState.Paid)

/** Later instalments can't be paid yet. */
function isDue(plan: FacOrderPayPlan, { repayMonthCount, facOrderPayPlanList }: FacOrderInfo) {
  const isThisMonth = String(plan.planDate).slice(0, 7) <= format(new Date(), 'yyyy-MM')
  const isNext = repayMonthCount !== undefined && isCode(plan.planNo, Number(repayMonthCount))
  return (
    isNext ||
    isThisMonth ||
    plan === facOrderPayPlanList?.[0] ||
    isCode(plan.payState, FacPayState.Partly)
  )
}

async function pay({ id }: FacOrderPayPlan, button: HTMLElement, reload: Reload) {
  const askForBill = () =>
    save<{ orderId: number } | undefined>({
      ...{ url: '/fac/facOrderPayLog/repay', type: 'get', button, data: { id } },
      // It may have been paid in another window.
      afterRefusal: reload,
    })
  let paying = await askForBill()
  // After a lost answer the server only says that it has made the bill. Asked anew, it hands out the same one.
  if (paying && !paying.data?.orderId) paying = await askForBill()
  if (!paying) return
  if (!paying.data?.orderId) return void alert(t('save.msgTryAgain'))
  fireReloadList()
  const query = `orderId=${encodeURIComponent(paying.data.orderId)}&autoPay=1`
  loadInPlace(`/html/order/orderInfo/showOrderInfo.html?${query}`, true)
}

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
          ? pay(plan, currentTarget as HTMLElement, reload)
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
