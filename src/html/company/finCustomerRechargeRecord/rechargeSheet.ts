// The form for money that a customer has paid in cash or by a bank transfer.
import { FormSheet, noteField } from '#blocks/form'
import type { ListScreen } from '#blocks/list'
import type { FinCustomerRechargeRecord } from '#business/payments'
import { alert, html } from '#kit'
import { save, t } from '#runtime'

const text = (key: string) => t(`recharge.${key}`)

/** A correction takes money back, so it can be less than nothing, but not nothing. */
function faultIn({ rechargeAmount = '' }: Record<string, string>): string | undefined {
  if (!rechargeAmount) return text('msgRechargeAmountNotNull')
  const isAmount = /^-?\d+(\.\d{1,2})?$/.test(rechargeAmount) && Number(rechargeAmount) !== 0
  return isAmount ? undefined : text('msgRechargeAmountWrong')
}

export function rechargeSheet(
  cusComId: string,
  list: ListScreen<FinCustomerRechargeRecord>,
): FormSheet {
  async function book(button: HTMLElement) {
    const saved = await save({
      url: '/company/finCustomerRechargeRecord/ajax/saveFinCustomerRechargeRecord',
      button,
      check: () => faultIn(sheet.values),
      data: () => ({ cusComId, ...sheet.values }),
      // Equal amounts are normal: only who holds the money can say which record it is.
      repeats: {
        lookIn: `/html/company/finCustomerRechargeRecord/listFinCustomerRechargeRecord.html?comId=${encodeURIComponent(cusComId)}`,
      },
    })
    if (!saved) return
    sheet.form.reset()
    sheet.close()
    list.reload()
    await alert(t('common.msgSaveSuccess'))
  }

  const sheet: FormSheet = new FormSheet({
    title: text('dlgTitle'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${text('lblAmount')}</span>
        <input
          type="number"
          step="any"
          id="rechargeAmount"
          name="rechargeAmount"
          placeholder=${text('txtRechargeAmount')}
          autocomplete="off"
        />
      </label>
      ${noteField({ name: 'note', label: text('lblNote') })}
    </div>`,
    buttons: [{ text: t('common.btnSave'), id: 'btnSaveRecharge', tap: book }],
  })
  return sheet
}
