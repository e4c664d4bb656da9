// A customer that the list lacks: a new one, or a company that is in the system already and tells its code.
import { FormSheet } from '#blocks/form'
import type { LetterList } from '#blocks/letterList'
import { html, toast } from '#kit'
import { save, t } from '#runtime'

/**
 * Both sheets build their visible inputs here. The name is also the key in form.values, so comName
 * has to be called the same in both for change() to carry it over.
 */
const field = (name: string, label: string, type = 'text', isRequired = false) =>
  html`<label class="field">
    <span>${label}</span
    ><input name=${name} type=${type} autocomplete="off" ?require=${isRequired} />
  </label>`

/** Shows the button that opens the forms. They begin with the name that was searched for, and leave the saved one there. */
export function offerNewCustomer(
  button: HTMLElement,
  list: Pick<LetterList<unknown>, 'searchText' | 'searchFor'>,
  onSaved: () => void,
): void {
  const newSheet = new FormSheet({
    id: 'formAddCustomer',
    title: t('getCustomer.btnAddCustomer'),
    fields: html`<div class="fields">
      ${field('comName', t('common.lblCusComName'))}
      ${field('linkName', t('getCustomer.lblLinkName'))}
      ${field('tel', t('getCustomer.lblTel'), 'tel')}
      ${field('address', t('getCustomer.lblAddress'))}
      ${field('deptName', t('getCustomer.lblDeptName'))}
      <input type="hidden" name="levelId" />
    </div>`,
    buttons: [
      { text: t('getCustomer.btnCoop'), tap: () => change(newSheet, coopSheet) },
      { id: 'btnSaveCustomer', text: t('common.btnSave'), tap: saveCustomer },
    ],
  })
  const coopSheet = new FormSheet({
    id: 'formAddCoop',
    title: t('getCustomer.btnCoop'),
    fields: html`<div class="fields">
      ${field('comName', t('common.lblCusComName'), 'text', true)}
      ${field('validateCode', t('getCustomer.lblValidateCode'), 'text', true)}
    </div>`,
    buttons: [
      { text: t('getCustomer.btnAddCustomer'), tap: () => change(coopSheet, newSheet) },
      { id: 'btnSaveCoop', text: t('common.btnSave'), tap: saveCoopData },
    ],
  })

  // Swaps the sheets and takes along the name typed so far. It is read after close(), so closing
  // must leave the fields as they are.
  function change(from: FormSheet, to: FormSheet): void {
    from.close()
    begin(to, from.values.comName)
  }

  function begin(sheet: FormSheet, comName = ''): void {
    const name = sheet.form.elements.namedItem('comName') as HTMLInputElement
    // An empty name leaves the field alone, so what was typed there before stays.
    if (comName) name.value = comName
    sheet.open()
  }

  // The sheet is closed and emptied only after a successful save; otherwise the input stays for
  // another try.
  async function saveCustomer(pressed: HTMLElement): Promise<void> {
    const saved = await save({
      url: '/company/companyInfo/ajax/saveCustomer',
      button: pressed,
      // A name of blanks only is trimmed to nothing and gets the message; undefined lets the save
      // go on.
      check: () =>
        newSheet.values.comName?.trim() ? undefined : t('getCustomer.msgCusComNameNull'),
      form: newSheet.form,
      stores: 'addition',
      // It may be there by now.
      afterRefusal: onSaved,
    })
    if (saved) finish(newSheet)
  }

  // Links a company by its name and code. After a refusal the caller's list is loaded again
  // through onSaved, while the sheet stays open.
  async function saveCoopData(pressed: HTMLElement): Promise<void> {
    const saved = await save({
      url: '/company/companyInfo/ajax/saveCoopCustomer',
      button: pressed,
      form: coopSheet.form,
      afterRefusal: onSaved,
    })
    if (!saved) return
    toast(t('common.msgSaveSuccess'), 'success')
    finish(coopSheet)
  }

  // The order matters: the name is read for the search before reset() clears it, and onSaved()
  // comes last, when the list already has the new search text.
  function finish(sheet: FormSheet): void {
    list.searchFor(sheet.values.comName ?? '')
    sheet.close()
    sheet.form.reset()
    onSaved()
  }

  button.hidden = false
  // The search text is read at the tap, so the form begins with what is in the search box then,
  // not with what was there when the button was set up.
  button.onclick = () => begin(newSheet, list.searchText)
}
