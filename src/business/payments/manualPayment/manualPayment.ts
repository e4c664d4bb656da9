// The form in which a payment is booked that came in outside the system: in cash, by a bank transfer.
import { FormSheet } from '#blocks/form'
import { figures, recordRow } from '#blocks/record'
import { alert, confirm, html, showProgress } from '#kit'
import {
  addAmounts,
  addQuery,
  askAside,
  isAmount,
  json2parameter,
  mayBeStored,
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
  /** Nothing is outstanding, and the server waits all the same until somebody says that it is settled. */
  awaitsWord?: boolean
  /** Cancelled, or gone into another bill: nothing can be booked, although it isn't paid. */
  isClosed?: boolean
}

interface ManualPayment<T> {
  /** The call that books it, and what names the bill there: `{ orderId }`, `{ planId }`. */
  url: string
  data: Record<string, unknown>
  /** The call's own names for the amount and for whether the bill is settled by it. */
  names?: { amount?: string; settled?: string }
  /** The bill as the server has it now: a payment may have been booked since it was shown. */
  bill: { url: string; data: object; owed: (record: T) => Owed }
  /** The bill as the screen shows it, for where the server doesn't tell more. */
  shown: T
  /** More than is outstanding can be booked, too, if the user means it. */
  mayExceed?: boolean
  /** How people call what is outstanding. */
  owedName?: string
  /** Asked before it is booked. */
  question?: string
  /** Nothing is chosen for the user: whether the bill is settled has to be said each time. */
  asksSettled?: boolean
  /** A second way to pay the same, instead of only booking it. It takes the same fields. */
  other?: { text: string; url: string }
  /** Shows how the bill stands now: after it was booked, and after a refusal. */
  reload: () => unknown
}

/** The form begins with what is outstanding, or as it was closed for the same bill and sum. */
export async function bookManually<T extends object>(payment: ManualPayment<T>): Promise<void> {
  const { bill, reload, shown } = payment
  // Nobody is to tap on another bill meanwhile, and then take the form that opens for that one's.
  const answer = await showProgress(askAside<T>(bill.url, bill.data), t('common.txtLoading'))
  const owed = bill.owed(answer?.data ?? shown)
  if ((owed.outstanding > 0 || owed.awaitsWord) && !owed.isClosed) return openForm(payment, owed)
  await alert(text(owed.isClosed ? 'msgClosed' : 'msgNothingOwed'))
  reload()
}

const settledChoice = (value: string, key: string) =>
  html`<label class="dict-label">
    <input type="radio" name="settled" value=${value} /><span>${t(`common.${key}`)}</span>
  </label>`

function openForm<T extends object>(payment: ManualPayment<T>, owed: Owed): void {
  const { url, data, names, bill, mayExceed, asksSettled, question, other, reload } = payment
  const { amount: amountName = 'payAmount', settled: settledName = 'finish' } = names ?? {}
  const { owedName = text('lblOutstanding') } = payment
  const { name, outstanding, awaitsWord } = owed

  /** The bill stands in the address: what became of another one says nothing of it. */
  const ofBill = (way: string) => addQuery(way, json2parameter(data))

  const faultIn = ({ amount = '', settled }: Record<string, string>): string | undefined => {
    if (asksSettled && !settled) return text('msgNoSettled')
    const isEnough = awaitsWord && settled ? Number(amount) >= 0 : Number(amount) > 0
    if (!isAmount(amount) || !isEnough) return text('msgNoAmount')
    return !mayExceed && Number(amount) > outstanding
      ? t('manualPayment.msgTooMuch', { owedName })
      : undefined
  }

  /** A slip of the finger makes ten times as much of it, and what is written off is gone: the user has to mean it. */
  async function isMeant(): Promise<boolean> {
    const { amount, settled } = sheet.values
    const more = Number(amount) - outstanding
    const sums = {
      owedName,
      amount: toFixed(Number(amount), 2),
      outstanding: toFixed(outstanding, 2),
    }
    const asked =
      more > 0
        ? t('manualPayment.msgConfirmMore', sums)
        : more && settled === '1'
          ? t('manualPayment.msgConfirmAmount', sums)
          : question
    return !asked || confirm(asked, { title: t('common.msgTitle') })
  }

  /** Two people may hold the same transfer in their hands, each with this form open. What is left is booked in a new one. */
  async function isFirst(to: string): Promise<boolean> {
    const answer = await askAside<T>(bill.url, bill.data)
    const now = answer?.data ? bill.owed(answer.data) : owed
    if (addAmounts([now.paid, -Number(owed.paid || 0)])) {
      await finish(text('msgOtherBooked'))
      return false
    }
    // The other way may still be at it.
    const isPaying = [url, other?.url].some((way) => way && way !== to && mayBeStored(ofBill(way)))
    return !isPaying || confirm(text('msgMayBePaid'))
  }

  async function finish(message: string): Promise<void> {
    sheet.close()
    reload()
    // What is owed stands on the screen behind, too.
    tellNewsFromHere()
    await alert(message)
  }

  async function book(to: string, tapped: HTMLElement) {
    const buttons = [...sheet.form.querySelectorAll<HTMLElement>('.actions button')]
    const saved = await save({
      url: ofBill(to),
      type: 'get',
      // One lock for all of them: who pays through one button must not pay through the other as well.
      button: [tapped, ...buttons.filter((each) => each !== tapped)],
      check: () => faultIn(sheet.values),
      data: async () => {
        const { amount, settled = '0', note } = sheet.values
        const fields = { [amountName]: amount, note, [settledName]: settled }
        return (await isMeant()) ? fields : undefined
      },
      isAsSeen: () => isFirst(to),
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
      ${figures([{ label: owedName, value: toFixed(outstanding, 2) }])}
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
        ${
          asksSettled
            ? html`<div class="row" role="radiogroup" aria-label=${text('lblSettled')}>
              <span>${text('lblSettled')}</span>
              ${settledChoice('1', 'txtYes')} ${settledChoice('0', 'txtNo')}
            </div>`
            : html`<label class="row">
              <span>${text('lblSettled')}</span>
              <input
                type="checkbox"
                class="weui-switch"
                name="settled"
                value="1"
                ?checked=${awaitsWord}
              />
            </label>`
        }
        <label class="field">
          <span>${text('lblNote')}</span>
          <input name="note" maxlength="30" autocomplete="off" />
        </label>
      </div>`,
    buttons: [
      ...(other
        ? [{ text: other.text, tap: (tapped: HTMLElement) => book(other.url, tapped) }]
        : []),
      { text: t('common.btnSave'), tap: (tapped) => book(url, tapped) },
    ],
  })
  sheet.open()
}
