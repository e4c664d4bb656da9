// The form in which the washing company corrects what is to be paid, with the reason.
import { FormSheet, noteField } from '#blocks/form'
import { figures } from '#blocks/record'
import type { RepInfo } from '#business/statements'
import { alert, html } from '#kit'
import {
  addQuery,
  enter,
  mayBeStored,
  money,
  renew,
  save,
  signedKeyboard,
  t,
  unedited,
  valuesOf,
} from '#runtime'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

type Amounts = Pick<RepInfo, 'totalAmount' | 'realAmount' | 'realAmountNote'>

interface AmountOptions extends Pick<RepInfo, 'repId'> {
  shown: Amounts
  /** Shows how things stand now, and tells it. */
  reload: () => Promise<Amounts | undefined>
}

const isNumber = (typed = '') => !!typed.trim() && Number.isFinite(Number(typed))

/** What can be corrected. */
const entriesOf = ({ realAmount, realAmountNote }: Amounts) => ({
  realAmount: money(realAmount),
  realAmountNote: realAmountNote ?? '',
})

export function changeAmount({ repId, shown, reload }: AmountOptions): void {
  // What got no answer is known by it, for this statement alone.
  const url = addQuery('/report/customer/ajax/updateRealAmount', `repId=${repId}`)
  const before = entriesOf(shown)

  /** What nobody has touched here goes out as others have left it. */
  async function entries() {
    const { realAmount, realAmountNote } = sheet.values
    const edit = enter(unedited(before), { realAmount, realAmountNote })
    const now = await reload()
    return valuesOf(now ? renew(edit, entriesOf(now)) : edit)
  }

  async function store(button: HTMLElement) {
    const saved = await save({
      url,
      type: 'get',
      button,
      check: () => (isNumber(sheet.values.realAmount) ? undefined : text('txtRealAmountNull')),
      data: entries,
      afterRefusal: reload,
    })
    if (!saved) return
    sheet.close()
    reload()
    await alert(text('msgUpdateSuccess'))
  }

  const sheet: FormSheet = new FormSheet({
    id: 'formAmount',
    about: [repId, ...Object.values(before)],
    title: text('dlgUpdateTitle'),
    fields: html`${figures([{ label: text('lblTotalAmount'), value: money(shown.totalAmount) }])}
      <div class="fields">
        <label class="field">
          <span>${text('lblRealAmount')}</span>
          <input
            name="realAmount"
            data-signed
            inputmode=${signedKeyboard()}
            autocomplete="off"
            value=${before.realAmount}
          />
        </label>
        ${noteField({ name: 'realAmountNote', label: text('lblNote'), value: before.realAmountNote })}
      </div>`,
    buttons: [{ text: t('common.btnSave'), tap: store }],
    // An amount that was given up mustn't be billed by somebody who only comes to add a note.
    onClose() {
      if (!mayBeStored(url)) sheet.form.reset()
    },
  })
  sheet.open()
}
