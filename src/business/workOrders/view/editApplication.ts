// Whoever wants to change an order that has been submitted applies for it, and somebody who worked on it decides.

import { FormSheet, noteField } from '#blocks/form'
import { type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { alert, html } from '#kit'
import { save, t } from '#runtime'

export type ApplyState = WorkOrderInfo['applyState']

/**
 * `showChange` shows how the order stands, also after a refusal: somebody else may have been faster. It hears how far the
 * user has brought the application.
 */
export function editApplication(orderId: string, showChange: (applied?: ApplyState) => unknown) {
  const send = async (
    sheet: FormSheet,
    call: string,
    applied: ApplyState,
    done: string,
    data?: object,
  ) => {
    const saved = await save({
      url: workOrderCall(call),
      type: 'get',
      button: [...sheet.form.querySelectorAll<HTMLElement>('.actions button')],
      data: { orderId, ...data, ...sheet.values },
      afterRefusal: () => showChange(),
    })
    if (!saved) return
    await alert(done)
    sheet.form.reset()
    sheet.close()
    showChange(applied)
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
        tap: () => send(application, 'saveApply', 1, t('showWorkOrderInfo.msgApplySuccess')),
      },
    ],
  })

  const reason = document.createElement('p')
  reason.id = 'pApplyReason'
  const decide = (checkState: 2 | 3) => () =>
    send(decision, 'saveEditCheck', checkState, t('showWorkOrderInfo.msgCheckSuccess'), {
      checkState,
    })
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
    decide({ applyReason }: WorkOrderInfo) {
      reason.textContent = applyReason
      decision.open()
    },
  }
}
