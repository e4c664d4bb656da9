// Agreeing to what was submitted, or refusing it: one work order or many.

import type { Facts } from '#blocks/decision'
import {
  isByHand,
  isCollection,
  orderLines,
  type SubmitOrder,
  tellFailure,
  type WorkOrderInfo,
  workOrderCall,
} from '#business/workOrders'
import { confirm } from '#kit'
import { fact, isButtonEnabled, type SaveOptions, save, t } from '#runtime'
import { deciderOf, type OrderAnswer, sideRecord } from './orderView'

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
    error: (request) => tellFailure(request),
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

/** How many pieces of each kind people have counted. What is read at check-in grows by itself. */
export function countsOf(order: WorkOrderInfo): Facts {
  const hasBackCounts = isByHand(order) && isCollection(order)
  return orderLines(order).flatMap(({ productName, getCount, second }): Facts => {
    const counted: Facts = [[productName, getCount]]
    return hasBackCounts
      ? [...counted, [`${productName} ${t('common.lblBackQty')}`, second]]
      : counted
  })
}

/** What was decided already, and by whom: the server lets a later decision overrule it. */
export function decisionIn(answer: OrderAnswer): Facts {
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  if (!submit || !(Number(submit.checkState) > 0)) return []
  const label = `${answer.data.cusComName} ${t('checkWorkOrderInfo.lblLogCheckResult')}`
  return [[label, `${deciderOf(submit)} ${submit.checkStateName}`]]
}
