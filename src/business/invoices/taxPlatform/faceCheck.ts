// The platform wants to see the face of whoever issues invoices: its app does that, once it has scanned a code.
import { alert, drawQrCode, html, openSheet, render, type Sheet, showProgress } from '#kit'
import { type Answer, isCode, isOk, refusal, t } from '#runtime'
import { askAgain, FACE } from './openDemand'
import { requestPlatform } from './request'
import './faceCheck.css'

const text = (key: string) => t(`taxPlatform.${key}`)
const PAUSE = 2000

export class FaceCheck {
  private readonly box = document.createElement('div')
  private sheet: Sheet | undefined
  private authQrCodeRzid = ''
  private timer = 0
  /** Counts what ends a question under way: a later one, a new code, the closed sheet. */
  private asks = 0

  /** `answerIn` tells the user why there is no answer, and meets what the platform wants instead. */
  constructor(private readonly answerIn: (answer: Answer | string) => Promise<Answer | undefined>) {
    this.box.id = 'qrCodeBox'
  }

  /** Shows a new code, and waits until somebody has been recognised by it. */
  async getAuthQrCode(): Promise<void> {
    this.stop()
    const told = await showProgress(requestPlatform('/invoice/auth/getAuthQRCode'))
    // Met by another question for a code, this demand would come back for ever.
    if (typeof told === 'object' && isCode(told.state, FACE)) return alert(refusal(told))
    const answer = await this.answerIn(told)
    if (!answer) return
    const { ewm, rzid } = answer.data ?? {}
    const picture = ewm && (await drawQrCode(String(ewm)))
    if (!picture) return alert(text('msgNoCode'))
    render(html`<img src=${picture} alt=${text('dlgFaceCheck')} />`, this.box)
    this.authQrCodeRzid = rzid ?? ''
    this.sheet ??= openSheet(this.box, {
      title: text('dlgFaceCheck'),
      isFirm: true,
      buttons: [
        { text: text('btnFaceChecked'), kind: 'primary', tap: () => this.getFaceAuthState(true) },
      ],
      onClose: () => this.close(),
    })
    this.askLater()
  }

  private close(): void {
    this.stop()
    this.sheet?.close()
    this.sheet = undefined
  }

  private stop(): void {
    this.asks++
    clearTimeout(this.timer)
  }

  private askLater(): void {
    clearTimeout(this.timer)
    this.timer = window.setTimeout(() => this.getFaceAuthState(), PAUSE)
  }

  /** Whoever says that it is done wants to hear why it isn't. */
  private async getFaceAuthState(isShowMsg = false): Promise<void> {
    this.stop()
    const ask = this.asks
    const answer = await requestPlatform('/invoice/auth/getQrCodeAuthState', {
      rzid: this.authQrCodeRzid,
    })
    if (ask !== this.asks) return
    // That nobody has been recognised yet is a refusal, too.
    const isDemand = (refused: Answer) => refused.isFailure && !isCode(refused.state, -1)
    if (typeof answer === 'string' || isDemand(answer)) return void this.answerIn(answer)
    if (!isOk(answer)) {
      this.askLater()
      if (isShowMsg) await alert(refusal(answer))
    } else if (isCode(answer.data?.slzt, 2)) {
      askAgain()
      this.close()
      await alert(text('msgFaceChecked'))
    }
  }
}
