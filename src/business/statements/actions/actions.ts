import { FormSheet, noteField } from '#blocks/form'
import { figures } from '#blocks/record'
import type { RepInfo } from '#business/statements'
import { alert, html, toast } from '#kit'
import { fireReloadList, save, t, toFixed } from '#runtime'
import { type AskingScreen, firstFlag, questionsOf, type SendState } from './questions'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

interface Action {
  button: HTMLElement
  /** Shows how things stand now: afterwards, and after a refusal, when somebody else may have been faster. */
  reload: () => unknown
}

/** Sends a statement to the customer, or takes it back. */
export async function changeSendState(
  { repId }: Pick<RepInfo, 'repId'>,
  sendState: SendState,
  { screen, button, reload }: Action & { screen: AskingScreen },
): Promise<void> {
  const saved = await save({
    url: '/report/ajax/updateSendState',
    type: 'get',
    button,
    question: text(sendState ? 'msgConfirmSend' : 'msgConfirmCancel'),
    data: { repId, sendState, confirmFlag: firstFlag(screen, sendState) },
    questions: questionsOf(screen, sendState),
    afterRefusal: reload,
  })
  if (!saved) return
  reload()
  fireReloadList()
  toast(text(sendState ? 'msgSendSuccess' : 'msgCancelSuccess'))
}

/** The form in which the washing company corrects what is to be paid, with the reason. */
export function changeAmount(
  statement: Pick<RepInfo, 'repId' | 'totalAmount' | 'realAmount' | 'realAmountNote'>,
  reload: () => unknown,
): void {
  const { repId, totalAmount, realAmount, realAmountNote } = statement
  const store = async (button: HTMLElement) => {
    const saved = await save({
      url: '/report/customer/ajax/updateRealAmount',
      type: 'get',
      button,
      check: () =>
        /^-?\d+(\.\d{1,2})?$/.test(sheet.values.realAmount ?? '')
          ? undefined
          : text('txtRealAmountNull'),
      data: () => ({ repId, ...sheet.values }),
    })
    if (!saved) return
    sheet.close()
    reload()
    fireReloadList()
    await alert(text('msgUpdateSuccess'))
  }
  const sheet: FormSheet = new FormSheet({
    id: 'formAmount',
    title: text('dlgUpdateTitle'),
    fields: html`${figures([{ label: text('lblTotalAmount'), value: toFixed(Number(totalAmount) || 0, 2) }])}
      <div class="fields">
        <label class="field">
          <span>${text('lblRealAmount')}</span>
          <input
            name="realAmount"
            type="number"
            inputmode="decimal"
            step="any"
            value=${toFixed(Number(realAmount) || 0, 2)}
            autocomplete="off"
          />
        </label>
        ${noteField({ name: 'realAmountNote', label: text('lblNote') })}
      </div>`,
    buttons: [{ text: t('common.btnSave'), tap: store }],
  })
  // What was typed for another statement isn't meant for this one.
  sheet.form.reset()
  sheet.form.querySelector('textarea')!.value = realAmountNote ?? ''
  sheet.open()
}
