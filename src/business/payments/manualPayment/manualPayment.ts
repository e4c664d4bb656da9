// The form in which a payment is booked that came in outside the system: in cash, by a bank transfer.
import { FormSheet } from '#blocks/form'
import { figures, recordRow } from '#blocks/record'
import { alert, confirm, html } from '#kit'
import {
  addAmounts,
  addQuery,
  askAside,
  isAmount,
  json2parameter,
  save,
  t,
  tellNewsFromHere,
  toFixed,
} from '#runtime'

const text = (key: string) => t(`manualPayment.${key}`)

/** A bill as it stands. */
interface Owed {
  /** Whose it is, and what for: one form looks like the other. */
  name: unknown[]
  outstanding: number
  paid: unknown
}

interface ManualPayment<T> {
  /** The call that books it, and what names the bill there: `{ orderId }`, `{ planId }`. */
  url: string
  data: Record<string, unknown>
  /** The call's own name for the amount. */
  amountName: string
  /** The bill as the screen shows it. */
  shown: T
  /** Loads it as it is by then: somebody else may have booked the same payment. */
  bill: { url: string; data: object; owed: (record: T) => Owed }
  /** Any amount can be booked, as the server sees fit: none to settle a rest, or more than is outstanding. */
  anyAmount?: boolean
  /** How it is said whether the bill is settled: by a switch, or by a choice that can be left open. */
  settledBy: 'switch' | 'choice'
  /** Asked before it is booked. */
  question?: string
  /** Shows how the bill stands now: after it was booked, and after a refusal. */
  reload: () => unknown
}

const settledSwitch = () =>
  html`<label class="row">
    <span>${text('lblSettled')}</span>
    <input type="checkbox" class="weui-switch" name="settled" value="1" />
  </label>`

const settledChoice = () => {
  const choice = (value: string, key: string) =>
    html`<label class="dict-label">
      <input type="radio" name="settled" value=${value} /><span>${t(`common.${key}`)}</span>
    </label>`
  return html`<div class="row" role="radiogroup" aria-label=${text('lblSettled')}>
    <span>${text('lblSettled')}</span>
    ${choice('1', 'txtYes')} ${choice('0', 'txtNo')}
  </div>`
}

/** The form begins with what is outstanding, or as it was closed for the same bill and sum. */
export function bookManually<T extends object>(payment: ManualPayment<T>): void {
  const { url, data, amountName, shown, bill, anyAmount, settledBy, question, reload } = payment
  const before = bill.owed(shown)
  const { name, outstanding } = before

  function faultIn(amount = ''): string | undefined {
    if (anyAmount) return undefined
    if (!isAmount(amount) || Number(amount) <= 0) return text('msgNoAmount')
    return Number(amount) > outstanding ? text('msgTooMuch') : undefined
  }

  /** What is written off is gone: the user has to mean it. */
  function isMeant(): boolean | Promise<boolean> {
    const { amount, settled } = sheet.values
    const differs = settled === '1' && Number(amount) !== outstanding
    const asked = differs ? text('msgConfirmAmount') : question
    return !asked || confirm(asked, { title: t('common.msgTitle') })
  }

  /** Two people may hold the same transfer in their hands, each with this form open. What is left is booked in a new one. */
  async function isFirst(): Promise<boolean> {
    const answer = await askAside<T>(bill.url, bill.data)
    const now = answer?.data ? bill.owed(answer.data) : before
    if (!addAmounts([now.paid, -Number(before.paid || 0)])) return true
    await finish(text('msgOtherBooked'))
    return false
  }

  async function finish(message: string): Promise<void> {
    sheet.close()
    reload()
    // What is owed stands on the screen behind, too.
    tellNewsFromHere()
    await alert(message)
  }

  async function book(button: HTMLElement) {
    const saved = await save({
      // The bill stands in the address: what became of another one says nothing of it.
      url: addQuery(url, json2parameter(data)),
      type: 'get',
      button,
      check: () => faultIn(sheet.values.amount),
      data: async () => {
        const { amount, settled = settledBy === 'switch' ? '0' : '', note } = sheet.values
        return (await isMeant()) ? { [amountName]: amount, note, finish: settled } : undefined
      },
      isAsSeen: isFirst,
      stores: 'addition',
      afterRefusal: reload,
    })
    if (saved) await finish(saved.message || text('msgBooked'))
  }

  const sheet: FormSheet = new FormSheet({
    id: 'dlgManualPay',
    about: [...Object.values(data), outstanding],
    title: text('dlgTitle'),
    fields: html`${recordRow(text('lblBill'), name.filter(Boolean).join(' '))}
      ${figures([{ label: text('lblOutstanding'), value: toFixed(outstanding, 2) }])}
      <div class="fields">
        <label class="field">
          <span>${text('lblAmount')}</span>
          <input
            name="amount"
            inputmode="decimal"
            value=${toFixed(outstanding, 2)}
            autocomplete="off"
          />
        </label>
        ${settledBy === 'switch' ? settledSwitch() : settledChoice()}
        <label class="field">
          <span>${text('lblNote')}</span>
          <input name="note" maxlength="30" autocomplete="off" />
        </label>
      </div>`,
    buttons: [{ text: t('common.btnSave'), tap: book }],
  })
  sheet.open()
}
