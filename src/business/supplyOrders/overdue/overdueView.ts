import { figures } from '#blocks/record'
import { type Field, RecordView } from '#blocks/recordScreen'
import type { CusRef } from '#business/companies'
import { amountDue, amountOpen, type OverduePlan } from '#business/supplyOrders'
import { type PlanRow, planCard } from '#business/supplyOrders/plan'
import { payInstalment, payOverdue } from '#business/supplyOrders/repay'
import { html, stateBox } from '#kit'
import { type Answer, isCode, t, toFixed, UrlParam } from '#runtime'

const text = (key: string) => t(`overduePlan.${key}`)
const money = (amount: unknown) => toFixed(Number(amount) || 0, 2)
const bad = (amount: unknown) => html`<span class="bad">${money(amount)}</span>`

interface Overdue {
  plans: OverduePlan[]
  comName?: string
  /** What the buyer has with the maker can pay a part. */
  terms?: CusRef
  plan_amount: number
  overdue_amount: number
  total_amount: number
  total: number
}

const numberOf = ({ planNo, monthCount }: OverduePlan) => {
  const name =
    Number(planNo) > 0
      ? t('showFacOrder.lblPlanNo', { no: planNo })
      : t(`showFacOrder.${isCode(monthCount, 0) ? 'lblPayInfo' : 'lblFirstPay'}`)
  return `${name}${t('overduePlan.txtOfAll', { count: monthCount })}`
}

const linesOf = (plan: OverduePlan): PlanRow['lines'] => [
  [text('lblOrderDate'), plan.orderDate],
  [text('lblOrderId'), plan.orderId],
  [t('showFacOrder.lblPlanDate'), String(plan.planDate).slice(0, 10)],
  [t('showFacOrder.lblPlanAmount'), money(plan.planAmount)],
  [text('lblPenalty'), Number(plan.overdueInterest) > 0 && bad(plan.overdueInterest)],
  [
    t('showFacOrder.lblNeedPayAmount'),
    isCode(plan.payState, 0) ? bad(amountDue(plan)) : money(amountDue(plan)),
  ],
  // Of what was paid in part, the rest is left.
  [text('lblRest'), !isCode(plan.payState, 0) && bad(amountOpen(plan))],
]

/** `withBalance`: a single instalment can be paid in part from what the buyer has with the maker. */
export function overdueView({ withBalance }: { withBalance: boolean }): void {
  const { comId = '', cusComId } = UrlParam.texts()
  const parties = { comId, ...(cusComId && { cusComId }) }
  const afterRefusal = () => view.load()

  const row = (plan: OverduePlan, { terms }: Overdue): PlanRow => {
    const pay = ({ currentTarget }: Event) =>
      payInstalment(plan, {
        ...{ button: currentTarget as HTMLElement, afterRefusal },
        balance: withBalance ? terms?.balanceAmount : 0,
      })
    return {
      heading: numberOf(plan),
      open: `/html/fac/order/showOrderInfo.html?id=${plan.orderId}`,
      lines: linesOf(plan),
      button: html`<button type="button" class="btn btn-small btn-primary" @click=${pay}>
        ${t('showFacOrder.btnPay')}
      </button>`,
    }
  }

  const head: Field<Overdue> = {
    label: '',
    look: 'card',
    read: (_, owed) =>
      html`<section class="card">
        ${figures([
          { label: text('lblTotalAmount'), value: money(owed.total_amount), css: 'bad' },
          { label: text('lblTotal'), value: owed.total ?? 0 },
        ])}
      </section>`,
  }
  const amount = (label: string, read: (owed: Overdue) => unknown): Field<Overdue> => ({
    label,
    read: (_, owed) => html`<span class="amount">${money(read(owed))}</span>`,
  })

  const view: RecordView<Overdue> = new RecordView<Overdue>({
    load: '/fac/facOrderPayPlan/loadOverduePlanTotal',
    take: ({ data, extra }: Answer) => ({
      ...extra?.countData,
      ...{ plans: data, comName: extra?.comName, terms: extra?.cusRef },
    }),
    fields: [
      head,
      { label: text('lblReceiver'), read: (_, { comName }) => comName },
      amount(text('lblPrincipal'), (owed) => owed.plan_amount),
      amount(text('lblPenalty'), (owed) => owed.overdue_amount),
    ],
    below: (owed) =>
      owed.plans.length
        ? planCard(
            text('lblList'),
            owed.plans.map((plan) => row(plan, owed)),
          )
        : stateBox('empty', text('txtNone')),
    actions: [
      {
        text: text('btnPayAll'),
        id: 'btnPayAll',
        isMain: true,
        when: (_, { plans }) => plans.length > 0,
        tap: (_, button) => payOverdue(parties, { button, afterRefusal }),
      },
    ],
  })
}
