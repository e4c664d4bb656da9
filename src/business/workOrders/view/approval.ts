// Agreeing to what was submitted, or refusing it: one work order or many.

import { workOrderCall } from '#business/workOrders'
import { alert, confirm } from '#kit'
import { answerIn, isButtonEnabled, networkError, save, t } from '#runtime'

export interface Decision {
  /** `saveCheckWorkResult` for one, `saveCheckWorkResults` for several. */
  call: string
  /** What is sent; 1 agrees, 0 refuses. */
  data: { checkState: 0 | 1; checkNote: string } & Record<string, unknown>
  /** The confirmation that it takes. */
  question: string
  buttons: HTMLElement[]
  /** Shows how the orders stand after the server has refused. */
  afterRefusal: () => unknown
}

/** Asks, and saves the decision; false when it was not taken, whoever gave it up. */
export async function decide(decision: Decision): Promise<boolean> {
  const { call, data, question, buttons, afterRefusal } = decision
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
  return !!saved
}
