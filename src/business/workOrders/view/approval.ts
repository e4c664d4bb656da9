// Agreeing to what was submitted, or refusing it: one work order or many.

import type { Basis, DecidedBy, Found } from '#blocks/decision'
import {
  isByHand,
  orderDay,
  orderLines,
  type Reader,
  type SubmitOrder,
  secondCount,
  shortage,
  type WorkOrderInfo,
  workOrderCall,
} from '#business/workOrders'
import { alert, confirm } from '#kit'
import {
  answerIn,
  comma,
  fact,
  getLoginInfo,
  isButtonEnabled,
  isCode,
  isOk,
  networkError,
  refusal,
  requestQuietly,
  type SaveOptions,
  save,
  t,
} from '#runtime'
import { type OrderAnswer, sideRecord } from './orderView'

interface Decision extends Pick<SaveOptions<unknown>, 'isAsSeen'> {
  /** `saveCheckWorkResult` for one, `saveCheckWorkResults` for several. */
  call: string
  /** What is sent; 1 agrees, 0 refuses. */
  data: { checkState: 0 | 1; checkNote: string } & Record<string, unknown>
  /** The confirmation that it takes. */
  question: string | string[]
  buttons: HTMLElement[]
  /** Shows how the orders stand after the server has refused. */
  afterRefusal: () => unknown
}

/** Asks, and saves the decision; false when it was not taken, whoever gave it up. */
export async function decide(decision: Decision): Promise<boolean> {
  const { call, data, isAsSeen, question, buttons, afterRefusal } = decision
  const isSure = () =>
    confirm(question, {
      title: t('common.msgTitle'),
      ok: t(data.checkState ? 'checkWorkOrderInfo.btnAgree' : 'checkWorkOrderInfo.btnRefuse'),
      cancel: t('checkWorkOrderInfo.btnBack'),
      danger: !data.checkState,
    })
  if (!isButtonEnabled(buttons[0]!) || !(await isSure())) return false
  const saved = await save<{ com_name: string; cnt: number }[]>({
    url: workOrderCall(call),
    type: 'get',
    button: buttons,
    data,
    isAsSeen,
    afterRefusal,
    // When these calls fail on the server, their answer still tells why.
    error: (request) => {
      const reason = answerIn(request)?.message || networkError(request.statusText)
      alert([reason, t('save.msgTryAgain')])
    },
    ask: async (answer) => {
      const customers = (answer.data ?? []).map(
        ({ com_name, cnt }) => `${com_name} ${fact(t('checkWorkOrderInfo.lblProductQty'), cnt)}`,
      )
      const goesOn = await confirm([t('checkWorkOrderInfo.msgNoWashingPrice'), ...customers], {
        ok: t('checkWorkOrderInfo.btnGoOn'),
        cancel: t('checkWorkOrderInfo.btnBack'),
      })
      return goesOn && isSure()
    },
  })
  return !!saved
}

const submissionOf = (answer: OrderAnswer) => sideRecord<SubmitOrder>(answer, 'rec')

export const loadSubmission = (submitId: number | string, more: object = {}) =>
  requestQuietly(
    workOrderCall('loadWorkOrderInfoForCheck'),
    { submitId, ...more },
    { takesRefusals: true },
  ) as Promise<OrderAnswer | string>

/**
 * Why nobody can decide on a submission any more; nothing while it waits. The server lets a later decision overrule an
 * earlier one, so a colleague's is told in any case: `checkState` is the one that the user is about to send. `name` tells
 * which order it is, where there are several.
 */
export function obstacleIn(
  answer: OrderAnswer,
  checkState: 0 | 1,
  name?: string,
): Found<never> | undefined {
  if (!isOk(answer)) {
    const reason = refusal(answer)
    return { over: name ? fact(name, reason) : reason, isOthers: true }
  }
  const submit = submissionOf(answer)
  if (!submit || !(Number(submit.checkState) > 0)) return undefined
  const { checkUserName, checkStateName } = submit
  const isSame = isCode(submit.checkState, 1) === (checkState === 1)
  return {
    over: t('checkWorkOrderInfo.msgDecided', {
      customer: answer.data?.cusComName,
      name: checkUserName || t('checkWorkOrderInfo.lblLogCheckSystemName'),
      result: checkStateName,
    }),
    isOthers: !isSame || checkUserName !== getLoginInfo().nickname,
  }
}

/** What was written by hand can be corrected. What is counted as it is checked in grows meanwhile, and only hotels wait for it. */
function lineCounts(order: WorkOrderInfo, reader: Reader): Basis {
  const second = isByHand(order) || reader === 'customer' ? secondCount(order, reader) : undefined
  return orderLines(order, reader).flatMap(
    (line): Basis => [
      [line.productName, line.getCount],
      ...(second
        ? [[`${line.productName} ${second.title}`, line.second] satisfies Basis[number]]
        : []),
    ],
  )
}

/** How many pieces of each kind there are. */
export const countedLines =
  (reader: Reader): DecidedBy<WorkOrderInfo> =>
  (order) => ({ content: lineCounts(order, reader) })

/** Whose linen it is, of which day, how many pieces of each kind, what the paper says, and who is paid for it. */
export const approvedBy: DecidedBy<OrderAnswer> = (answer) => {
  const order = answer.data
  const workers = submissionOf(answer)?.staffList ?? []
  const content: Basis = [
    [t('common.lblCusComName'), [order.cusComName, order.cusDeptName].join(' ').trim()],
    [t('addWorkOrderInfo.lblOrderDate'), orderDay(order)],
    ...lineCounts(order, 'approver'),
    shortage(order),
    [
      t('showWorkOrderInfo.lblImage'),
      order.orderImage,
      order.orderImage && t('record.txtOtherPictures'),
    ],
    [t('addWorkOrderInfo.lblStaff'), workers.map(({ staffName }) => staffName).join(comma('、'))],
  ]
  return { content }
}
