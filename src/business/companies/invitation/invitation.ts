import { initShare } from '#blocks/share'
import { appRuntime } from '#host'
import { html, render } from '#kit'
import {
  type Answer,
  comma,
  getLocalPathPrefix,
  getLoginInfo,
  loadRecord,
  pictureUrl,
  t,
  UrlParam,
} from '#runtime'
import { inviteLink } from '#runtime/services'
import { siteUrl } from '#settings'
import './invitation.css'

interface InvitationOptions {
  /** The call that answers the picture of the code, and who invites. The address goes along. */
  url: string
  /** Sent where the address lacks it. */
  params?: Record<string, unknown>
  /** Where the screen's texts stand: `lblTip1`, `lblTip2`, `btnShare` and `txtShareDesc`. */
  texts: string
  /** What people are invited to join. */
  joins: (answer: Answer) => unknown
  /** What the app's card names in its link, which leads to this same screen. */
  inviter: object
  weixinTitle?: string
}

/** The whole screen. It may have been opened by a guest, who sees it as the one who was invited. */
export function openInvitation(options: InvitationOptions): Promise<void> {
  const { texts, inviter, weixinTitle } = options
  // A link can be shared also when the code can't be had.
  if (appRuntime()) {
    const footer = document.createElement('div')
    footer.className = 'actions'
    document.querySelector('main')!.after(footer)
    const text = t(`${texts}.btnShare`)
    render(
      html`<button type="button" class="btn btn-primary" id="btnShare">${text}</button>`,
      footer,
    )
  }
  const screen = location.href.slice(getLocalPathPrefix().length)
  initShare({
    picker: 'btnShare',
    url: inviteLink(siteUrl + screen, inviter),
    weixin: { title: weixinTitle, content: t(`${texts}.txtShareDesc`) },
  })
  return showCode(options)
}

async function showCode(options: InvitationOptions): Promise<void> {
  const { url, params, texts, joins } = options
  const main = document.querySelector('main')!
  const address = UrlParam.texts()
  const given = Object.entries(address).filter(([, value]) => value)
  const query = { ...params, ...Object.fromEntries(given) }
  const answer = await loadRecord(main, url, query, () => showCode(options))
  if (!answer) return
  // Who has no name there invites from this device.
  const own = address.stfid ? '' : getLoginInfo().nickname
  const inviter = answer.extra?.staffInfo?.nickname || own
  render(
    html`<section class="card invitation">
      <p>
        ${t(`${texts}.lblTip1`)} <b>${inviter}</b>${comma()}${t(`${texts}.lblTip2`)} <b>${joins(answer)}</b>
      </p>
      <img src=${pictureUrl(String(answer.data))} alt=${t('invitation.lblCode')} />
    </section>`,
    main,
  )
}
