// Agreeing to what was submitted, or refusing it: one work order or many.

import { type SubmitOrder, workOrderCall } from '#business/workOrders'
import { alert, confirm, showProgress } from '#kit'
import {
  ajax,
  answerIn,
  fireReloadList,
  isButtonEnabled,
  isOk,
  networkError,
  refusal,
  save,
  t,
} from '#runtime'
import { type OrderAnswer, sideRecord } from './orderView'

interface Decision {
  /** `saveCheckWorkResult` for one, `saveCheckWorkResults` for several. */
  call: string
  /** What is sent; 1 agrees, 0 refuses. */
  data: { checkState: 0 | 1; checkNote: string } & Record<string, unknown>
  /** Keys of the submissions that waited for a decision when the user saw them. */
  undecided: (number | string)[]
  /** The confirmation that it takes. */
  question: string
  buttons: HTMLElement[]
  /** Shows how the orders stand after the server has refused, or somebody else was faster. */
  afterRefusal: () => unknown
}

/** Asks, and saves the decision; false when it was not taken, whoever gave it up. */
export async function decide(decision: Decision): Promise<boolean> {
  const { call, data, undecided, question, buttons } = decision
  // The menu behind counts what waits.
  const afterRefusal = () => {
    fireReloadList()
    decision.afterRefusal()
  }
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
    data: async () => {
      const answers = await showProgress(Promise.all(undecided.map(loadSubmission)))
      if (answers.includes(undefined)) return undefined
      const obstacle = answers.map((answer) => obstacleIn(answer!)).find(Boolean)
      if (!obstacle) return data
      await alert(obstacle)
      afterRefusal()
      return undefined
    },
    afterRefusal,
    // When these calls fail on the server, their answer still tells why.
    error: (request) => alert(answerIn(request)?.message || networkError(request.statusText)),
    ask: async (answer) => {
      const customers = (answer.data ?? []).map(
        ({ com_name, cnt }) => `${com_name} ${t('checkWorkOrderInfo.lblProductQty')}：${cnt}`,
      )
      const goesOn = await confirm([t('checkWorkOrderInfo.msgNoWashingPrice'), ...customers], {
        ok: t('checkWorkOrderInfo.btnGoOn'),
        cancel: t('checkWorkOrderInfo.btnBack'),
      })
      return goesOn && isSure()
    },
  })
  if (saved) fireReloadList()
  return !!saved
}

const loadSubmission = (submitId: number | string) =>
  ajax({ url: workOrderCall('loadWorkOrderInfoForCheck'), data: { submitId } }) as Promise<
    OrderAnswer | undefined
  >

/** Why nobody can decide on a submission any more: a colleague's decision isn't overruled unawares. */
function obstacleIn(answer: OrderAnswer): string | undefined {
  if (!isOk(answer)) return refusal(answer)
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  if (!(Number(submit?.checkState) > 0)) return undefined
  return t('checkWorkOrderInfo.msgDecided', {
    customer: answer.data?.cusComName,
    name: submit!.checkUserName || t('checkWorkOrderInfo.lblLogCheckSystemName'),
    result: submit!.checkStateName,
  })
}
