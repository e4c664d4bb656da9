/*
 * Shows what is overdue to the company that the address names as `comId`: totals on top, a card
 * for each instalment, and buttons to pay one or all. `take` turns the server's answer into a
 * single record, which the fields, the list and the action then read. The totals go through
 * `stillOwed`, so payments the server hasn't confirmed are left out, while the list keeps every
 * instalment. Paying and the watch on payments under way share one `reload`.
 */
import { figures } from '#blocks/record'
import { type Field, RecordView } from '#blocks/recordScreen'
import type { CusRef } from '#business/companies'
import { isUnpaid, underWayWatch } from '#business/payments'
import {
  amountDue,
  amountOpen,
  awaitsConfirmation,
  type OverduePlan,
  openAmong,
} from '#business/supplyOrders'
import { awaitedState, instalmentName, type PlanRow, planCard } from '#business/supplyOrders/plan'
import { payInstalment, payOverdue } from '#business/supplyOrders/repay'
import { html, stateBox } from '#kit'
import { type Answer, addAmounts, dayIn, isOwnCompany, money, t, UrlParam } from '#runtime'

const text = (key: string, values = {}) => t(`overduePlan.${key}`, values)
const bad = (amount: unknown) => html`<span class="bad">${money(amount)}</span>`

/**
 * The names with underscores and `total` come from the server's `countData`; the others are set in
 * `take`.
 */
interface Overdue {
  plans: OverduePlan[]
  comName?: string
  /** What the buyer has with the maker can pay a part. */
  terms?: CusRef
  plan_amount: number
  overdue_amount: number
  /** Of those that were paid in part. */
  paid: number
  total_amount: number
  total: number
}

/**
 * Needed twice: for all plans when the answer comes in, and for the remaining ones in `stillOwed`.
 */
const paidOf = (plans: OverduePlan[]) => addAmounts(plans.map(({ realAmount }) => realAmount))

/** Without what has just been paid, which the server still adds up. */
function stillOwed(owed: Overdue): Overdue {
  const plans = owed.plans.filter((plan) => !awaitsConfirmation(plan))
  // With nothing under way the server's own sums stand. Otherwise all are worked out anew: of two
  // instalments of 100, one of them just paid, `plan_amount` becomes 100 and `total` 1.
  if (plans.length === owed.plans.length) return owed
  return {
    ...owed,
    plan_amount: addAmounts(plans.map(({ planAmount }) => planAmount)),
    overdue_amount: addAmounts(plans.map(({ overdueInterest }) => overdueInterest)),
    paid: paidOf(plans),
    total_amount: addAmounts(plans.map(amountOpen)),
    total: plans.length,
  }
}

/**
 * An amount that doesn't apply is `false` instead of a sum: the penalty when it is 0, the rest
 * when nothing has been paid yet.
 */
const linesOf = (plan: OverduePlan): PlanRow['lines'] => [
  [text('lblOrderDate'), plan.orderDate],
  [text('lblOrderId'), plan.orderId],
  [t('showFacOrder.lblPlanDate'), dayIn(plan.planDate)],
  [t('showFacOrder.lblPlanAmount'), money(plan.planAmount)],
  [text('lblPenalty'), Number(plan.overdueInterest) > 0 && bad(plan.overdueInterest)],
  [
    t('showFacOrder.lblNeedPayAmount'),
    isUnpaid(plan) ? bad(amountDue(plan)) : money(amountDue(plan)),
  ],
  // Of what was paid in part, the rest is left.
  [t('showFacOrder.lblRest'), !isUnpaid(plan) && bad(amountOpen(plan))],
]

/** `withBalance`: a single instalment can be paid in part from what the buyer has with the maker. */
export function overdueView({ withBalance }: { withBalance: boolean }): void {
  const { comId = '', cusComId } = UrlParam.texts()
  // Without a `cusComId` in the address the key is left out altogether, not sent empty.
  const parties = { comId, ...(cusComId && { cusComId }) }
  // Wrapped in a function because `view` doesn't exist yet; the watch and the rows need `reload`
  // before or while it is built.
  const reload = () => view.load()
  const watch = underWayWatch(reload)
  /** Whoever gets the money can look. */
  const isSeller = isOwnCompany(comId)

  // The pay button needs three things: the viewer isn't the seller, no payment for this plan is
  // under way, and something is still open. Otherwise the card shows only its state.
  const row = (plan: OverduePlan, { terms }: Overdue): PlanRow => {
    const pay = ({ currentTarget }: Event) =>
      payInstalment(plan, {
        button: currentTarget as HTMLElement,
        reload,
        balance: withBalance ? { comId, amount: terms?.balanceAmount } : undefined,
      })
    return {
      heading: instalmentName(plan, plan) + text('txtOfAll', { count: plan.monthCount ?? 0 }),
      open: `/html/fac/order/showOrderInfo.html?id=${plan.orderId}`,
      lines: linesOf(plan),
      state: awaitedState(plan),
      button:
        !isSeller &&
        !awaitsConfirmation(plan) &&
        amountOpen(plan) > 0 &&
        html`<button type="button" class="btn btn-small btn-primary" @click=${pay}>
          ${t('showFacOrder.btnPay')}
        </button>`,
    }
  }

  const head: Field<Overdue> = {
    label: '',
    look: 'card',
    // `total` falls back to 0 when the answer carries no `countData`.
    read(_, owed) {
      const { total_amount, total = 0 } = stillOwed(owed)
      return html`<section class="card">
        ${figures([
          { label: text('lblTotalAmount'), value: money(total_amount), css: 'bad' },
          { label: text('lblTotal'), value: total },
        ])}
      </section>`
    },
  }
  // `read` is given the record after `stillOwed`, so principal, penalty and paid sum agree with
  // the figures in the head.
  const amount = (label: string, read: (owed: Overdue) => unknown): Field<Overdue> => ({
    label,
    read: (_, owed) => html`<span class="amount">${money(read(stillOwed(owed)))}</span>`,
  })

  const view: RecordView<Overdue> = new RecordView<Overdue>({
    load: '/fac/facOrderPayPlan/loadOverduePlanTotal',
    mayBeEmpty: true,
    // The spread comes first, so the members set below it win over any of the same name in
    // `countData`. An answer without `data` becomes an empty list, which the sums and the list can
    // work with.
    take: ({ data = [], extra }: Answer) => ({
      ...extra?.countData,
      plans: data,
      paid: paidOf(data),
      comName: extra?.comName,
      terms: extra?.cusRef,
    }),
    // Only instalments that are still open are watched.
    shown: ({ plans }) => watch(openAmong(plans)),
    fields: [
      head,
      { label: text('lblReceiver'), read: (_, { comName }) => comName },
      amount(text('lblPrincipal'), (owed) => owed.plan_amount),
      amount(text('lblPenalty'), (owed) => owed.overdue_amount),
      {
        ...amount(t('showFacOrder.lblRealAmount'), (owed) => owed.paid),
        when: ({ paid }) => Number(paid) > 0,
      },
    ],
    // Takes the plans unfiltered, so one that has just been paid stays listed with its state,
    // though the totals leave it out.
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
        // The server bills all that is late, also what has just been paid.
        when: (_, { plans }) =>
          !isSeller &&
          plans.some((plan) => amountOpen(plan) > 0) &&
          !plans.some(awaitsConfirmation),
        // The full list can be handed over: `when` offers the button only while no plan is under
        // way.
        tap: (_, button, { plans }) => payOverdue(parties, plans, { button, reload }),
      },
    ],
  })
}
