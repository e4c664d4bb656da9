// The form in which a payment is booked that came in outside the system: in cash, by a bank transfer.
import { FormSheet } from '#blocks/form'
import { figures } from '#blocks/record'
import { alert, confirm, html } from '#kit'
import {
  type Answer,
  addAmounts,
  disableButton,
  enableButton,
  fireReloadList,
  isButtonEnabled,
  isDoubtful,
  load,
  requestQuietly,
  type SaveOptions,
  save,
  t,
  toFixed,
} from '#runtime'

const text = (key: string) => t(`manualPayment.${key}`)

/** Of a bill that is closed, although less was paid, no more is due than was paid. */
export interface Owed {
  due: unknown
  paid: unknown
}

export interface ManualPayment<T> {
  /** The call that books it, and what names the bill there: `{ orderId }`, `{ planId }`. */
  url: string
  data: Record<string, unknown>
  /** The call's own names for the amount and for whether the bill is settled by it. */
  names?: { amount?: string; settled?: string }
  /**
   * The bill as the server has it now: somebody else may have booked a payment since the screen was loaded, or an
   * earlier try whose answer got lost.
   */
  bill: { url: string; data: object; owed: (record: T) => Owed }
  /** More than is outstanding can be booked, too, and is the server's business. */
  mayExceed?: boolean
  /** Asked before it is booked. */
  question?: string
  /** The address of the list or view that shows what has been booked. */
  seenIn: string
  /** A second way to pay the same, instead of only booking it. It takes the same fields. */
  other?: { text: string; url: string }
  /** Shows how the bill stands now: after it was booked, and after a refusal. */
  reload: () => unknown
}

/** `button` is the one that was tapped for it. Each time the form begins with what is outstanding, and not settled. */
export async function bookManually<T extends object>(
  payment: ManualPayment<T>,
  button: HTMLElement,
): Promise<void> {
  if (!isButtonEnabled(button)) return
  disableButton(button)
  const { bill, reload } = payment
  const answer = await load<T>(bill.url, bill.data).finally(() => enableButton(button))
  if (!answer) return
  if (!answer.data) return alert(t('common.msgNoRecord'))
  const owed = bill.owed(answer.data)
  if (outstandingOf(owed) > 0) return openForm(payment, owed)
  await alert(text('msgNothingOwed'))
  reload()
}

const outstandingOf = ({ due, paid }: Owed) => addAmounts([due, -Number(paid || 0)])

function openForm<T extends object>(payment: ManualPayment<T>, owed: Owed): void {
  const { url, data, names, bill, mayExceed, question, seenIn, other, reload } = payment
  const { amount: amountName = 'payAmount', settled: settledName = 'finish' } = names ?? {}
  const outstanding = outstandingOf(owed)

  const faultIn = (amount = ''): string | undefined => {
    if (!/^\d+(\.\d{1,2})?$/.test(amount) || !Number(amount)) return text('msgNoAmount')
    return !mayExceed && Number(amount) > outstanding ? text('msgTooMuch') : undefined
  }

  /** What is written off is gone, so the user has to mean it. */
  async function isMeant(): Promise<boolean> {
    const { amount, settled } = sheet.values
    const isOther = settled === '1' && Number(amount) !== outstanding
    const asked = isOther ? text('msgConfirmAmount') : question
    return !asked || confirm(asked, { title: t('common.msgTitle') })
  }

  /** What has been booked by anybody since the form was opened, as far as the server can be asked. */
  async function bookedSince(): Promise<number | undefined> {
    const now = await requestQuietly<T>(bill.url, bill.data)
    if (typeof now === 'string' || !now.data) return undefined
    return addAmounts([bill.owed(now.data).paid, -Number(owed.paid || 0)])
  }

  /** Two people may hold the same transfer in their hands, each with this form open. */
  async function isFirst(fields: object, to: string): Promise<boolean> {
    if (isDoubtful(to, fields) || !(await bookedSince())) return true
    await alert(text('msgOtherBooked'))
    sheet.close()
    reload()
    return false
  }

  /** Whether the payment was booked although its answer got lost: the bill tells. */
  const recover = async (): Promise<Answer | undefined> =>
    (await bookedSince()) === Number(sheet.values.amount)
      ? { state: 0, data: undefined }
      : undefined

  async function book(to: SaveOptions<unknown>['url'], tapped: HTMLElement) {
    const buttons = [...sheet.form.querySelectorAll<HTMLElement>('.actions button')]
    const saved = await save({
      url: to,
      type: 'get',
      // One lock for all of them: who pays through one button must not pay through the other as well.
      button: [tapped, ...buttons.filter((each) => each !== tapped)],
      check: () => faultIn(sheet.values.amount),
      data: async () => {
        const { amount, settled = '0', note } = sheet.values
        const fields = { ...data, [amountName]: amount, note, [settledName]: settled }
        return (await isMeant()) && (await isFirst(fields, to)) ? fields : undefined
      },
      seenIn,
      recover,
      afterRefusal: reload,
    })
    if (!saved) return
    sheet.close()
    reload()
    // What is owed stands on the screen behind, too.
    fireReloadList()
    await alert(saved.message || text('msgBooked'))
  }

  const sheet: FormSheet = new FormSheet({
    id: 'dlgManualPay',
    title: text('dlgTitle'),
    fields: html`${figures([{ label: text('lblOutstanding'), value: toFixed(outstanding, 2) }])}
      <div class="fields">
        <label class="field">
          <span>${text('lblAmount')}</span>
          <input
            name="amount"
            type="number"
            inputmode="decimal"
            step="any"
            value=${toFixed(outstanding, 2)}
            autocomplete="off"
          />
        </label>
        <label class="row">
          <span>${text('lblSettled')}</span>
          <input type="checkbox" class="weui-switch" name="settled" value="1" />
        </label>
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
  // What was typed for another bill, before the page was loaded again, isn't meant for this one.
  sheet.form.reset()
  sheet.open()
}
