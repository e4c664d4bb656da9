// What the views of a statement put together differently: amounts, the company's buttons, the customer's.
import { askSignature } from '#blocks/signature'
import {
  amountDue,
  amountOutstanding,
  type OrderInfo,
  orderScreen,
  PayState,
} from '#business/payments'
import { isBilled } from '#business/statements'
import { changeAmount, changeSendState } from '#business/statements/actions'
import { nothing } from '#kit'
import { getLoginInfo, isCode, money, openWindow, save, t } from '#runtime'
import { actionButton, type Fact, type Loaded, type Shown } from './statementView'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

export const leastAmount = ({ answer }: Loaded): Fact => [
  text('lblMinAmount'),
  money(answer.cusRef?.minBillAmount),
]

const isPaidInPart = (order: OrderInfo | undefined) => Number(order?.payState) >= 1

/**
 * What is to be paid with the penalty for paying late, and what has been paid. A department's statement can be paid with
 * those of others: then its own sum stands apart from that of the bill they are all on.
 */
export function billFacts(loaded: Loaded, total: unknown, own: unknown): Fact[] {
  const { orderInfo: order } = loaded.answer
  const isJoint = !!order && money(order.orderAmount) !== money(own)
  const interest: Fact = [text('lblInterestAmount'), money(order?.interestAmount)]
  return [
    [text('lblTotalAmount'), money(total), 'totalAmount'],
    leastAmount(loaded),
    ...(isJoint ? [] : [interest]),
    [text('lblRealAmount'), money(order && !isJoint ? amountDue(order) : own), 'realAmount'],
    ...(isJoint
      ? ([
          interest,
          [text('lblJointAmount'), money(amountDue(order)), 'jointAmount'],
        ] satisfies Fact[])
      : []),
    ...(isPaidInPart(order)
      ? ([
          [text('lblRealPayAmount'), money(order!.realPayAmount), 'realPayAmount'],
          ...(isCode(order!.payState, PayState.Partly)
            ? ([[t('pay.lblOutstanding'), money(amountOutstanding(order!))]] satisfies Fact[])
            : []),
          [text('lblPayTime'), order!.updateTime],
        ] satisfies Fact[])
      : []),
  ]
}

/** The washing company sends a statement, corrects it before that, and takes it back until it is paid. */
export function companyActions(
  { answer, parts, reload, isAsSeen }: Loaded,
  repId: number,
  screen: 'customer' | 'department',
): Shown[] {
  const { cusInfo, orderInfo } = answer
  const { comType, comId } = getLoginInfo()
  if (comType !== '01') return []
  const move = (sendState: 0 | 1) => (button: HTMLElement) =>
    changeSendState({ repId }, sendState, {
      screen,
      button,
      isAsSeen,
      reload,
    })
  const isOpen = isCode(cusInfo?.sendState, 0)
  // One department's can have been sent before the others.
  const isSent = parts.some(({ repInfo }) => isCode(repInfo.sendState, 1))
  const isBegun = parts.some(({ repInfo }) => isBilled(repInfo))
  const isUnpaid = !orderInfo || isCode(orderInfo.payState, PayState.Unpaid)
  const isDepartment = screen === 'department'
  return [
    isSent && isUnpaid ? actionButton(text('btnCancelSend'), move(0)) : nothing,
    isOpen && !isBegun && isCode(cusInfo?.comId, Number(comId))
      ? actionButton(text('btnUpdate'), () => changeAmount({ repId, isDepartment, reload }))
      : nothing,
    isOpen ? actionButton(text('btnSend'), move(1), 'btn-primary') : nothing,
  ]
}

/** `named` is the statement, or the bill for it. */
export const signButton = (
  named: { repId: unknown } | { orderId: unknown },
  { reload, isAsSeenUnsigned, isShown }: Loaded,
) =>
  actionButton(text('btnSign'), () =>
    askSignature({
      title: text('dlgSignTitle'),
      tip: text('txtSignTip'),
      async store(content, button) {
        let isSame = true
        const saved = await save({
          url: '/report/customer/ajax/saveSign',
          button,
          data: { ...named, content },
          // A signature is drawn anew for each try, so the server can't know a repeat.
          isAsSeen: async () => {
            isSame = await isAsSeenUnsigned()
            return isSame
          },
        })
        // Whoever was told of news has to see the statement.
        if (!saved) return !isSame && !isShown()
        reload()
        return true
      },
    }),
  )

/** The screen that pays stands in the place of this one, and pays at once. */
export const payButton = (order: OrderInfo, { isAsSeen }: Loaded) =>
  actionButton(
    text('btnPay'),
    async () => {
      if (!(await isAsSeen())) return
      openWindow(orderScreen(order.orderId, amountOutstanding(order)), '_self')
    },
    'btn-primary',
  )
