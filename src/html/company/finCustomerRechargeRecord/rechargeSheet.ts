// The form for money that a customer has paid in cash or by a bank transfer.
import { asSeen, type Facts } from '#blocks/decision'
import { FormSheet, noteField } from '#blocks/form'
import type { ListScreen } from '#blocks/list'
import type { FinCustomerRechargeRecord } from '#business/payments'
import { alert, html, showProgress } from '#kit'
import { money, save, signedKeyboard, t } from '#runtime'

/**
 * The same group of words as the list that opens this sheet.
 */
const text = (key: string) => t(`recharge.${key}`)

/** Gives what opens it. */
export function rechargeSheet(
  cusComId: string,
  list: ListScreen<FinCustomerRechargeRecord>,
): () => void {
  // What the user could see of the latest payment when filling in the form: its amount and its
  // time. Without any record there are no facts. It reads `list.records` anew at each call, so it
  // follows the list when that is loaded again.
  const newest = (): Facts => {
    const [last] = list.records
    return last
      ? [[text('lblRechargeAmount'), `${money(last.rechargeAmount)} ${last.createTime}`]]
      : []
  }

  // Runs when the save button is tapped. The steps after saving have an order: empty the form,
  // close it, load the list, then report.
  async function book(button: HTMLElement) {
    const saved = await save({
      url: '/company/finCustomerRechargeRecord/ajax/saveFinCustomerRechargeRecord',
      button,
      // Text here stops the saving; undefined lets it go on.
      check: () => (sheet.values.rechargeAmount ? undefined : text('msgRechargeAmountNotNull')),
      // The form has no field for the customer, so `cusComId` is added from outside.
      data: () => ({ cusComId, ...sheet.values }),
      // Two people may hold the same transfer in their hands, each with this form open.
      isAsSeen: asSeen(newest, list.lookAgain),
      stores: 'addition',
    })
    // When nothing was saved, the sheet stays open with what was entered.
    if (!saved) return
    // The sheet is used again for the next payment, and the amount just booked must not stand in
    // it.
    sheet.form.reset()
    sheet.close()
    // The list is waited for, so that the new record is in it before success is reported.
    await showProgress(list.refresh(), t('common.txtLoading'))
    await alert(t('common.msgSaveSuccess'))
  }

  // `book` and `sheet` name each other. That works because `book` runs on a tap, when `sheet` has
  // its value.
  const sheet: FormSheet = new FormSheet({
    title: text('dlgTitle'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${text('lblAmount')}</span>
        <input
          data-signed
          inputmode=${signedKeyboard()}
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
  // Handed out bare and set as a click handler, so `open` has to work without the sheet standing
  // before the dot.
  return sheet.open
}
