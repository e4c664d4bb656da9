// What is to be paid for an order and when, with what has come in, and what the one who looks can do about it.
import type { Field } from '#blocks/recordScreen'
import { isUnpaid } from '#business/payments'
import {
  amountDue,
  amountOpen,
  type FacOrderPayLog,
  type FacOrderPayPlan,
  FacPayState,
  instalments,
  isOpen,
  type MonthCount,
} from '#business/supplyOrders'
import { awaitedState, instalmentName, type PlanRow, planCard } from '#business/supplyOrders/plan'
import { alert, html, nothing } from '#kit'
import { isCode, money, t } from '#runtime'
import { isSigned, type ShownOrder } from './shownOrder'

const text = (key: string) => t(`showFacOrder.${key}`)

type Plan = FacOrderPayPlan

/** Something that can be done about some of the instalments. */
export interface PlanStep {
  text: string
  css?: string
  when: (plan: Plan, order: ShownOrder) => boolean
  tap: (plan: Plan, button: HTMLElement, order: ShownOrder) => unknown
  /** Whether it is this one's turn, among those that offer the same. */
  isNext?: (plan: Plan, offered: Plan[], all: Plan[]) => boolean
}

interface PlanOptions {
  title?: string
  steps?: PlanStep[]
  /** Tells an instalment in other rows than the usual ones. */
  lines?: (plan: Plan) => PlanRow['lines']
  /** The state of an instalment over more than 0.00; the server's own word for it unless told otherwise. */
  stateName?: (plan: Plan, order: ShownOrder) => string | undefined
  /** Says of online payments whether they have succeeded. */
  withResult?: boolean
  /** What an instalment is called; nothing where there is only one. */
  heading?: (plan: Plan, order: ShownOrder) => string | undefined
  when?: (order: ShownOrder) => boolean
}

const usualLines = (plan: Plan): PlanRow['lines'] => [
  [text('lblPlanDate'), plan.planDate],
  [text('lblPlanAmount'), money(plan.planAmount)],
  [
    text('lblOverdueInterest'),
    Number(plan.overdueInterest) > 0 &&
      html`<span class="bad">${money(plan.overdueInterest)}</span>`,
  ],
  [
    text('lblNeedPayAmount'),
    html`<span class=${isUnpaid(plan) && isOpen(plan) ? 'bad' : nothing}>${money(amountDue(plan))}</span>`,
  ],
]

const looks = {
  [FacPayState.Unpaid]: 'bad',
  [FacPayState.Partly]: 'wait',
  [FacPayState.Paid]: 'good',
} as const

/** Unpaid instalments wait for the contract before they are owed. */
const usualState = ({ payState, payStateName }: Plan, order: ShownOrder) => {
  if (isCode(payState, FacPayState.Paid)) return payStateName || text('txtPayed')
  if (isCode(payState, FacPayState.Partly)) return payStateName || text('txtPayPart')
  return isSigned(order) ? text('txtNotPay') : undefined
}

/** Nothing to tell of what was booked by hand. */
const resultOf = ({ returnState }: FacOrderPayLog) => {
  if (isCode(returnState, 0)) return text('txtNoPayment')
  return (isCode(returnState, 1) || returnState === 'success') && text('txtPaySuccess')
}

const paymentsOf = ({ facOrderPayLogList }: Plan, withResult: boolean): PlanRow['payments'] =>
  facOrderPayLogList?.map((log) => [
    [
      text('lblRepayAmount'),
      // No money has come with a payment that failed.
      !(withResult && isCode(log.returnState, 0)) &&
        money((withResult && log.returnAmount) || log.repayAmount),
    ],
    [text('lblPayState'), withResult && resultOf(log)],
    [text('lblPayType'), log.payTypeName],
    [text('lblPayTime'), log.createTime],
    [text('lblPayUser'), log.nickname],
    [text('lblNote'), log.note],
  ])

/** Before the server has made the instalments, they are shown as they will be when the order is signed today. */
const preview = ({ totalAmount, creditAmount, monthCount }: ShownOrder): Plan[] =>
  Number(totalAmount)
    ? instalments(Number(creditAmount), Number(monthCount) as MonthCount).map((plan) => ({
        id: 0,
        orderId: 0,
        interest: 0,
        overdueInterest: 0,
        realAmount: 0,
        payState: FacPayState.Unpaid,
        ...plan,
      }))
    : []

/** A card of its own between the rows. */
export function planOf({
  title = text('lblPayPlan'),
  steps = [],
  lines = usualLines,
  stateName = usualState,
  withResult = false,
  heading = instalmentName,
  when = () => true,
}: PlanOptions = {}): Field<ShownOrder> {
  const draw = (order: ShownOrder) => {
    const made = order.facOrderPayPlanList ?? []
    const plans = made.length ? made : preview(order)
    if (!plans.length || !when(order)) return nothing
    const offers = steps.map((step) => ({
      step,
      offered: made.filter((plan) => step.when(plan, order)),
    }))
    const buttons = (plan: Plan) =>
      offers
        .filter(({ offered }) => offered.includes(plan))
        .map(({ step: { text: caption, css = 'btn-primary', tap, isNext }, offered }) => {
          const run = ({ currentTarget }: Event) =>
            isNext?.(plan, offered, made) === false
              ? alert(text('msgPaySortError'))
              : tap(plan, currentTarget as HTMLElement, order)
          return html`<button type="button" class="btn btn-small ${css}" @click=${run}>${caption}</button>`
        })
    const row = (plan: Plan): PlanRow => {
      const isBegun = Number(plan.payState) > 0
      const isOwed = isBegun || isOpen(plan)
      const state = isOwed ? stateName(plan, order) : text('txtNeedNotPay')
      const look = isOwed ? looks[Number(plan.payState ?? 0) as FacPayState] : 'good'
      return {
        heading: heading(plan, order),
        lines: [
          ...lines(plan),
          [text('lblRealAmount'), isBegun && money(plan.realAmount)],
          [
            text('lblRest'),
            isBegun && isOpen(plan) && html`<span class="bad">${money(amountOpen(plan))}</span>`,
          ],
          [text('lblCompleteDate'), isBegun && plan.completeDate],
        ],
        payments: isBegun ? paymentsOf(plan, withResult) : [],
        state: awaitedState(plan) ?? (state ? { text: state, look } : undefined),
        isSettled: !isOpen(plan),
        button: buttons(plan),
      }
    }
    return planCard(title, plans.map(row))
  }
  return { label: '', look: 'card', read: (_, order) => draw(order) }
}
