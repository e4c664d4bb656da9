// The form for a new charge.
import { FormSheet, noteField } from '#blocks/form'
import { plainLabel } from '#blocks/record'
import { html } from '#kit'
import { save, signedKeyboard, t } from '#runtime'

const text = (key: string) => t(`depreciation.${key}`)

/**
 * Builds the sheet without opening it, which is left to the caller. The charge goes to the
 * customer comId names, and reload runs only after one has been saved.
 */
export function chargeSheet(comId: string, reload: () => unknown): FormSheet {
  async function charge(button: HTMLElement) {
    const saved = await save({
      url: '/order/orderInfo/ajax/saveDepreciationChargeOrder',
      type: 'get',
      button,
      // Whether the customer can be charged so much is the server's to say.
      check: () => (sheet.values.orderAmount ? undefined : text('msgOrderAmountNotNull')),
      // A function, so that the fields are read when the charge is sent and not when the sheet is
      // built.
      data: () => ({ comId, ...sheet.values }),
      stores: 'addition',
    })
    // After a failure the sheet stays open with what was typed.
    if (!saved) return
    // The caller can open this same sheet again, so the last charge mustn't still stand in it.
    sheet.form.reset()
    sheet.close()
    reload()
  }

  const label = plainLabel(text('lblOrderAmount'))
  const sheet: FormSheet = new FormSheet({
    id: 'dlgAddCharge',
    title: text('dlgAddTitle'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${label}</span>
        <input
          name="orderAmount"
          data-signed
          inputmode=${signedKeyboard()}
          placeholder=${label}
          autocomplete="off"
        />
      </label>
      ${noteField({ name: 'note', label: plainLabel(text('lblNote')) })}
    </div>`,
    buttons: [{ text: t('common.btnSave'), tap: charge }],
  })
  return sheet
}
