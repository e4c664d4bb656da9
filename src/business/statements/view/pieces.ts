// What the views of a statement put together differently: amounts, the company's buttons, the customer's.
import { askSignature } from '#blocks/signature'
import {
  amountDue,
  amountOutstanding,
  awaitsConfirmation,
  billed,
  canBePaidHere,
  canBeTakenBack,
  isTransferred,
  type OrderInfo,
  PayState,
  payScreen,
  statementsOn,
} from '#business/payments'
import { amountsIn, type DeptStatement } from '#business/statements'
import { changeAmount, changeSendState } from '#business/statements/actions'
import { nothing } from '#kit'
import { isCode, isOwnCompany, isWasher, isZero, money, openWindow, save, t } from '#runtime'
import { actionButton, type Fact, type Loaded, type Shown } from './statementView'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

export const leastAmount = ({ answer }: Loaded): Fact => [
  text('lblMinAmount'),
  money(answer.cusRef?.minBillAmount),
]

/**
 * The server bills all that it sends to a customer at once together: this order is for more than these statements. Its sum
 * doesn't tell: a minimum can be agreed on.
 */
export const isJoint = (order: OrderInfo, parts: DeptStatement[]): boolean =>
  statementsOn(order).length > parts.length

const interest = (order?: OrderInfo): Fact => [
  text('lblInterestAmount'),
  money(order?.interestAmount),
]

/** What is to be paid, with the penalty for paying late; `own` as long as there is no bill. */
export const wholeBill = (order: OrderInfo | undefined, own?: unknown): Fact[] => [
  interest(order),
  [text('lblRealAmount'), money(order ? amountDue(order) : own), 'realAmount'],
]

/** Of a statement that is paid with others: its own sum, apart from that of the bill they are all on. */
export const partOfBill = (order: OrderInfo, own: unknown): Fact[] => [
  [text('lblRealAmount'), money(own), 'realAmount'],
  interest(order),
  [text('lblJointAmount'), money(amountDue(order)), 'jointAmount'],
]

/** Why it can't be paid, although it isn't. */
function obstacle(order: OrderInfo): string {
  if (isTransferred(order)) return t('listCustomerMonthlyBill.txtTransferred')
  return awaitsConfirmation(order) ? t('common.txtPayConfirming') : ''
}

/** How far the bill is paid. */
export function paidFacts(order: OrderInfo | undefined): Fact[] {
  if (!order) return []
  const reason = obstacle(order)
  const state: Fact[] = reason ? [[t('showFacOrder.lblPayState'), reason]] : []
  if (!(Number(order.payState) > 0)) return state
  const rest: Fact[] = isCode(order.payState, PayState.Partly)
    ? [[t('pay.lblOutstanding'), money(amountOutstanding(order))]]
    : []
  return [
    ...state,
    [text('lblRealPayAmount'), money(order.realPayAmount), 'realPayAmount'],
    ...rest,
    [text('lblPayTime'), order.updateTime],
  ]
}

/** The washing company sends a statement, corrects it before that, and takes it back until it is paid. */
export function companyActions(
  { answer, parts, reload, isAsSeen }: Loaded,
  repId: number,
  screen: 'customer' | 'department',
): Shown[] {
  const { cusInfo, orderInfo } = answer
  if (!isWasher()) return []
  const move = (sendState: 0 | 1) => (button: HTMLElement) =>
    changeSendState({ repId }, sendState, {
      screen,
      button,
      isAsSeen,
      reload,
    })
  const isUnsent = !!cusInfo && isZero(cusInfo.sendState)
  // One department's can have been sent before the others.
  const isSent = parts.some(({ repInfo }) => isCode(repInfo.sendState, 1))
  const isFree = !orderInfo || canBeTakenBack(orderInfo)
  return [
    isSent && isFree ? actionButton(text('btnCancelSend'), move(0)) : nothing,
    isUnsent && isOwnCompany(cusInfo?.comId)
      ? actionButton(text('btnUpdate'), () =>
          changeAmount({
            repId,
            shown: amountsIn(answer),
            reload: async () => {
              const now = await reload()
              return now && amountsIn(now)
            },
          }),
        )
      : nothing,
    isUnsent ? actionButton(text('btnSend'), move(1), 'btn-primary') : nothing,
  ]
}

/** `named` is the statement, or the bill for it. */
export const signButton = (
  named: { repId: unknown } | { orderId: unknown },
  { reload, isAsSeen }: Loaded,
) =>
  actionButton(text('btnSign'), async () => {
    // The pad hides what is signed.
    if (!(await isAsSeen())) return
    await askSignature({
      title: text('dlgSignTitle'),
      tip: text('txtSignTip'),
      async store(content, button) {
        const url = '/report/customer/ajax/saveSign'
        const saved = await save({ url, button, data: { ...named, content } })
        if (saved) reload()
        return saved
      },
    })
  })

/**
 * The screen that pays stands in the place of this one, and pays at once. `repId`: the statement, if it is one for several
 * departments. The list of statements knows it by that, and the bill only the departments'.
 */
export function payStatementButton(order: OrderInfo, { isAsSeen }: Loaded, repId?: unknown): Shown {
  if (!canBePaidHere(order)) return nothing
  return actionButton(
    text('btnPay'),
    async () => {
      if (!(await isAsSeen())) return
      if (repId) billed(order.orderId, { statement: [repId] })
      openWindow(payScreen(order.orderId), '_self')
    },
    'btn-primary',
  )
}
