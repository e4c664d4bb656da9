// Whoever wants to change an order that has been submitted applies for it, and somebody who worked on it decides.

import { asSeen, type DecidedBy, type Found } from '#blocks/decision'
import { FormSheet, noteField } from '#blocks/form'
import { type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { alert, html } from '#kit'
import { type IsAsSeen, save, t } from '#runtime'

/** Others may have decided meanwhile, and somebody may have applied anew, for another reason. */
const applied: DecidedBy<WorkOrderInfo> = ({ applyReason }) => ({
  content: [[t('showWorkOrderInfo.lblApplyReason'), applyReason]],
})

/**
 * `showAgain` is for the decision, which rests on the reason. `showChange` shows how the order stands, also after a refusal:
 * somebody else may have been faster.
 */
export function editApplication(
  orderId: string,
  showAgain: () => Promise<Found<WorkOrderInfo>[] | undefined>,
  showChange: () => unknown,
) {
  const send = async (
    sheet: FormSheet,
    call: string,
    done: string,
    more?: { data: object; isAsSeen: IsAsSeen },
  ) => {
    const close = () => {
      sheet.close()
      showChange()
    }
    const saved = await save({
      url: workOrderCall(call),
      type: 'get',
      button: [...sheet.form.querySelectorAll<HTMLElement>('.actions button')],
      data: { orderId, ...more?.data, ...sheet.values },
      isAsSeen: more?.isAsSeen ?? 'anyway',
      afterRefusal: close,
    })
    if (!saved) return
    await alert(t(`showWorkOrderInfo.${done}`))
    sheet.form.reset()
    close()
  }

  const application: FormSheet = new FormSheet({
    id: 'dlgApplyChange',
    title: t('showWorkOrderInfo.btnApply'),
    fields: html`<div class="fields">
      ${noteField({ name: 'applyReason', label: t('showWorkOrderInfo.lblApplyReason') })}
    </div>`,
    buttons: [
      {
        id: 'btnSaveApply',
        text: t('common.btnOK'),
        tap: () => send(application, 'saveApply', 'msgApplySuccess'),
      },
    ],
  })

  const reason = document.createElement('p')
  reason.id = 'pApplyReason'
  let shown: WorkOrderInfo
  const show = (order: WorkOrderInfo) => {
    shown = order
    reason.textContent = order.applyReason
  }
  const isAsSeen = asSeen(
    () => [shown],
    applied,
    async () => {
      const found = await showAgain()
      for (const each of found ?? []) {
        if ('now' in each) show(each.now)
        else
          each.end = () => {
            decision.close()
            showChange()
          }
      }
      return found
    },
  )
  const decide = (checkState: number) => () =>
    send(decision, 'saveEditCheck', 'msgCheckSuccess', { data: { checkState }, isAsSeen })
  const decision: FormSheet = new FormSheet({
    id: 'dlgCheckApply',
    title: t('showWorkOrderInfo.btnCheckApply'),
    fields: html`<div class="fields">
      ${reason} ${noteField({ name: 'checkNote', label: t('showWorkOrderInfo.lblCheckNote') })}
    </div>`,
    buttons: [
      { text: t('showWorkOrderInfo.btnRefuse'), css: 'btn-check', data: 3, tap: decide(3) },
      { text: t('showWorkOrderInfo.btnAgree'), css: 'btn-check', data: 2, tap: decide(2) },
    ],
  })

  return {
    apply: application.open,
    decide(order: WorkOrderInfo) {
      show(order)
      decision.open()
    },
  }
}
