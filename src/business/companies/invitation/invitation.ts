import { appRuntime } from '#host'
import { html, nothing, render } from '#kit'
import { type Answer, getLoginInfo, loadRecord, pictureUrl, t, UrlParam } from '#runtime'
import { initShare, type ShareOptions } from '#runtime/services'
import './invitation.css'

export interface InvitationOptions {
  /** The call that answers the picture of the code, and who invites. The address goes along. */
  url: string
  /** Sent where the address lacks it. */
  params?: Record<string, unknown>
  /** Where the screen's texts stand: `lblTip1`, `lblTip2`, `btnShare` and `txtShareDesc`. */
  texts: string
  /** What people are invited to join. */
  joins: (answer: Answer) => unknown
  share?: Omit<ShareOptions, 'picker' | 'weixin'> & { weixinTitle?: string }
}

/** The whole screen. It may have been opened by a guest, who sees it as the one who was invited. */
export async function openInvitation(options: InvitationOptions): Promise<void> {
  const { url, params, texts, joins, share: { weixinTitle, ...share } = {} } = options
  const text = (key: string) => t(`${texts}.${key}`)
  const main = document.querySelector('main')!
  const { _, ...address } = UrlParam.texts()
  const given = Object.entries(address).filter(([, value]) => value)
  const query = { ...params, ...Object.fromEntries(given) }
  const answer = await loadRecord(main, url, query, () => openInvitation(options))
  if (!answer) return
  // Who has no name there invites from this device.
  const inviter =
    answer.extra?.staffInfo?.nickname || (address.stfid ? '' : getLoginInfo().nickname)
  render(
    html`<section class="card invitation">
        <p>${text('lblTip1')} <b>${inviter}</b>，${text('lblTip2')} <b>${joins(answer)}</b></p>
        <img src=${pictureUrl(String(answer.data))} alt=${t('invitation.lblCode')} />
      </section>
      ${
        appRuntime()
          ? html`<div class="actions">
              <button type="button" class="btn btn-primary" id="btnShare">${text('btnShare')}</button>
            </div>`
          : nothing
      }`,
    main,
  )
  const weixin = { title: weixinTitle, content: text('txtShareDesc') }
  initShare({ ...share, picker: 'btnShare', weixin })
}
