// A washing company's account at the platform for signing contracts, opened for it by the administrator.
import { FormSheet, textRow } from '#blocks/form'
import type { CompanyInfo } from '#business/companies'
import { creditTexts as text } from '#business/platform/credit'
import { alert, confirm, html, openSheet } from '#kit'
import { isHttp, save } from '#runtime'
import { copyText } from '#runtime/services'

export class ContractAccount {
  /** The company that the account is for. */
  private comId: number | undefined
  private isMade = false

  private readonly sheet = new FormSheet({
    title: text('btnAccount'),
    fields: html`<div class="row muted">${text('txtFullName')}</div>
      ${textRow({ name: 'creditName', label: text('lblFullName') })}
      ${textRow({ name: 'mobile', label: text('lblMobile'), hint: text('txtMobile') })}`,
    buttons: [{ text: text('btnMakeAccount'), tap: (button) => this.make(button) }],
  })

  open({ comId, contractUnionId }: CompanyInfo): void {
    this.comId = comId
    if (!contractUnionId && !this.isMade) return void this.sheet.open()
    openSheet(html`<div class="row">${text('txtHasAccount')}</div>`, { title: text('btnAccount') })
  }

  private async make(button: HTMLElement): Promise<void> {
    const { comId } = this
    const { creditName = '', mobile = '' } = this.sheet.values
    const isSure = () =>
      confirm(text('askMakeAccount'), {
        title: text('dlgTip'),
        ok: text('btnSure'),
      })
    // A company has one account, however often it is asked for.
    const made = await save({
      url: '/company/contractInfo/createContractAccount',
      button,
      check: () =>
        creditName.trim() ? (mobile.trim() ? undefined : text('msgMobile')) : text('msgFullName'),
      data: async () => ((await isSure()) ? { comId, creditName, mobile } : undefined),
    })
    if (!made) return
    this.isMade = true
    this.sheet.close()
    await alert(text('msgAccountMade'))
  }

  /** The company's own people decide on it: they get a link. */
  async applyForSilentSigning(comId: string, button: HTMLElement): Promise<void> {
    const url = '/company/contractInfo/getSilentSignUrl'
    const answer = await save<string>({
      url,
      type: 'get',
      button,
      data: { comId },
      stores: 'nothing',
    })
    if (!answer) return
    const link = String(answer.data ?? '')
    if (!isHttp(link)) return alert(text('msgNoLink'))
    await alert((await copyText(link)) ? text('msgLinkCopied') : [text('msgCopyLink'), link])
  }
}
