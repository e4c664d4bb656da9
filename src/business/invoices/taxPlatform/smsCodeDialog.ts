// The platform has sent a text message to whoever issues invoices, and wants the code in it.
import { FormSheet } from '#blocks/form'
import { plainLabel } from '#blocks/record'
import { alert, html } from '#kit'
import { save, t } from '#runtime'
import { askAgain, endDemand } from './openDemand'

const text = (key: string) => t(`taxPlatform.${key}`)

export class SmsCodeDialog {
  private readonly info = document.createElement('p')
  private sheet: FormSheet | undefined

  constructor(private readonly dealError: (code: unknown, message: string) => unknown) {
    this.info.id = 'smsInfoBox'
    this.info.className = 'row'
  }

  /** `message` says to whom the code was sent. */
  ask(message: string): void {
    const label = plainLabel(text('lblSmsCode'))
    this.info.textContent = message
    this.sheet ??= new FormSheet({
      id: 'dlgUploadSmsCode',
      title: text('dlgSmsCode'),
      // The message may come on this very phone.
      isFirm: true,
      fields: html`${this.info}
        <div class="row">
          <label for="smsCode">${label}</label>
          <input
            id="smsCode"
            name="smsCode"
            inputmode="numeric"
            autocomplete="one-time-code"
            placeholder=${t('record.phEnter', { label })}
          />
        </div>`,
      buttons: [{ text: t('common.btnOK'), id: 'btnUploadSmsCode', tap: this.uploadSmsCode }],
    })
    // What stands there belongs to the code before.
    this.sheet.form.reset()
    this.sheet.open()
  }

  /** For the code that was sent last, perhaps while another screen was open. */
  open(message: string): void {
    if (!this.sheet) return this.ask(message)
    this.info.textContent = message
    this.sheet.open()
  }

  private uploadSmsCode = async (button: HTMLElement): Promise<void> => {
    const sheet = this.sheet!
    const smsCode = sheet.values.smsCode?.trim()
    const saved = await save({
      url: '/invoice/auth/uploadVerificationCode',
      type: 'get',
      button,
      check: () => (smsCode ? undefined : text('msgEnterCode')),
      data: { smsCode },
      failure: text('msgFailed'),
      tellRefusal: (message, answer) => {
        // It came late, or never: the next question makes the platform send another one.
        endDemand()
        return this.dealError(answer.state, message)
      },
    })
    if (!saved) return
    sheet.close()
    askAgain()
    await alert(text('msgCodeTaken'))
  }
}
