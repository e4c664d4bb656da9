// Pays out what a company owes a receiver: in cash or by a bank transfer, which is only booked here, or through the
// payment provider.
import { FormSheet } from '#blocks/form'
import { figures } from '#blocks/record'
import { alert, confirm, html } from '#kit'
import { addAmounts, addQuery, mayBeStored, money, save, t } from '#runtime'
import type { FinDistributionShareInfo } from './share'
import { shareText } from './shareRow'

const calls = '/fin/finDistributionShareInfo/'

const settledChoice = (value: string, text: string) =>
  html`<label class="dict-label">
    <input type="radio" name="shareState" value=${value} /><span>${text}</span>
  </label>`

/** `reload` shows how the shares stand, after a payout or a refusal. */
export function payOut(share: FinDistributionShareInfo, reload: () => unknown): void {
  const { id, comId, shareAmount, payedAmount } = share
  const outstanding = addAmounts([shareAmount, -payedAmount])

  /** The share stands in the address: what became of another one says nothing of it. */
  const [byHand, byProvider] = ['saveFinDistributionShareInfo', 'savePayHuifu'].map((call) =>
    addQuery(calls + call, `id=${id}&comId=${comId}`),
  )

  const check = (): string | undefined => {
    const { shareState, unpaidAmount } = sheet.values
    if (!shareState) return shareText('msgShareStateNull')
    if (!(Number(unpaidAmount) > 0)) return shareText('msgUnpaidAmountNull')
    return Number(unpaidAmount) > outstanding ? shareText('msgUnpaidAmountErr') : undefined
  }

  /** What was given up mustn't settle the share later. What may be paid, though no answer came, has to go out as it was. */
  const empty = () => {
    if (!mayBeStored(byHand) && !mayBeStored(byProvider)) sheet.form.reset()
  }

  async function pay(url: string, other: string, tapped: HTMLElement): Promise<void> {
    const buttons = [...sheet.form.querySelectorAll<HTMLElement>('.actions button')]
    const end = () => {
      empty()
      sheet.close()
      reload()
    }
    const saved = await save({
      url,
      type: 'get',
      // One lock for both: who pays one way must not pay the other way as well.
      button: [tapped, ...buttons.filter((each) => each !== tapped)],
      check,
      data: () => sheet.values,
      // The other way has got no answer: the money may be paid, and nobody would hear that it goes out twice.
      isAsSeen: async () => !mayBeStored(other) || confirm(shareText('msgMayBePaid')),
      stores: 'addition',
      afterRefusal: end,
    })
    if (!saved) return
    end()
    await alert(shareText('msgSaveSuccess'))
  }

  const sheet: FormSheet = new FormSheet({
    id: 'dlgManualPay',
    about: [id, comId, outstanding],
    title: shareText('btnManualPay'),
    fields: html`${figures([
      { label: shareText('lblShareAmount'), value: money(shareAmount) },
      { label: shareText('lblPayedAmount'), value: money(payedAmount) },
    ])}
      <div class="fields">
        <label class="field">
          <span>${shareText('lblUnpaidAmount')}</span>
          <input
            name="unpaidAmount"
            inputmode="decimal"
            value=${money(outstanding)}
            placeholder=${shareText('lblUnpaidAmount')}
            autocomplete="off"
          />
        </label>
        <div class="row" role="radiogroup" aria-label=${shareText('lblSettled')}>
          <span>${shareText('lblSettled')}</span>
          ${settledChoice('1', t('common.txtYes'))} ${settledChoice('0', t('common.txtNo'))}
        </div>
        <label class="field">
          <span>${shareText('lblNote')}</span>
          <input name="note" maxlength="30" autocomplete="off" />
        </label>
      </div>`,
    buttons: [
      { text: shareText('btnSystemPay'), tap: (tapped) => pay(byProvider!, byHand!, tapped) },
      { text: t('common.btnSave'), tap: (tapped) => pay(byHand!, byProvider!, tapped) },
    ],
    onClose: empty,
  })
  sheet.open()
}
