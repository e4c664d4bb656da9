// The form for money that a customer has paid in cash or by a bank transfer.
import { FormSheet, noteField } from '#blocks/form'
import type { ListScreen } from '#blocks/list'
import type { FinCustomerRechargeRecord } from '#business/payments'
import { alert, html } from '#kit'
import { type Answer, fireReloadList, requestQuietly, rowsOf, save, t } from '#runtime'

const text = (key: string) => t(`recharge.${key}`)
const calls = '/company/finCustomerRechargeRecord/ajax/'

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
  /** What stood in the list when it was sent. */
  let before: number[] = []

  /** Whether the list has got it although no answer has said so. */
  async function findSaved(): Promise<Answer | undefined> {
    const { rechargeAmount, note = '' } = sheet.values
    const url = `${calls}loadFinCustomerRechargeRecordList`
    const answer = await requestQuietly(url, { ...list.asked, page: 1, pageSize: 10 })
    if (typeof answer === 'string') return undefined
    const isSaved = rowsOf<FinCustomerRechargeRecord>(answer.data).some(
      (each) =>
        !before.includes(each.id) &&
        Number(each.rechargeAmount) === Number(rechargeAmount) &&
        (each.note ?? '') === note.trim(),
    )
    return isSaved ? { state: 0, data: undefined } : undefined
  }

  async function book(button: HTMLElement) {
    const saved = await save({
      url: `${calls}saveFinCustomerRechargeRecord`,
      button,
      check: () => faultIn(sheet.values),
      data() {
        before = list.records.map(({ id }) => id)
        return { cusComId, ...sheet.values }
      },
      seenIn: `/html/company/finCustomerRechargeRecord/listFinCustomerRechargeRecord.html?comId=${encodeURIComponent(cusComId)}`,
      recover: findSaved,
    })
    if (!saved) return
    sheet.form.reset()
    sheet.close()
    list.reload()
    // The customer's balance stands on the screen behind.
    fireReloadList()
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
