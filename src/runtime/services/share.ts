// Sharing a card to WeChat: a chat or the timeline.
import { appRuntime, type ShareCard, type ShareService } from '#host'
import { actionSheet, alert } from '#kit'
import { getLoginInfo, isWeiXin, queryText, t } from '#runtime'
import { siteUrl } from '#settings'
import { initWeixin, type TicketAnswer } from './weixin'

/**
 * `url`, `title` and `content` matter only in the installed app, where a missing or empty one gets
 * a default; in WeChat only `callback` is passed on.
 */
interface ShareOptions {
  /** Id of the share button in the installed app. */
  picker?: string
  url?: string
  title?: string
  content?: string
  /** In WeChat, whose own menu shares: gets the ticket's answer, from which the screen sets what is shared. */
  callback?: (answer: TicketAnswer) => void
}

/**
 * An `Error` keeps its message in a property that `JSON.stringify` skips, so it would come out as
 * `{}`; anything else thrown is shown as JSON.
 */
const messageOf = (error: unknown): string =>
  error instanceof Error ? error.message : JSON.stringify(error)

/**
 * In an ordinary browser neither branch runs, so the button stays without a listener.
 */
export function initShare(options: ShareOptions): void {
  if (isWeiXin()) initWeixin({ showQrCode: 1, callback: options.callback })
  else if (appRuntime()) initPlusShare(options)
}

async function initPlusShare(options: ShareOptions): Promise<void> {
  // Stays empty when the list can't be loaded: the button still gets its listener, and a tap then
  // says that sharing isn't supported.
  let services: ShareService[] = []
  try {
    services = await appRuntime()!.share.services()
  } catch (error) {
    alert(t('share.servicesFailed', '获取分享服务列表失败：') + messageOf(error))
  }
  const weixin = services.find((service) => service.id === 'weixin')
  // Each call adds a listener of its own, so a second call for the same button would open two
  // sheets at one tap.
  document.getElementById(options.picker ?? '')?.addEventListener('click', () => {
    if (weixin) share(weixin, options)
    else alert(t('share.notSupported', '当前环境不支持微信分享操作!'))
  })
}

/** By default new colleagues are invited. */
function invitation(): string {
  // The address wants other names than the login info has: `staffId` goes out as `stfid`, `comId`
  // as `comid`.
  const { staffId: stfid, comId: comid } = getLoginInfo()
  return `${siteUrl}/html/company/staffInfo/invite.html?${queryText({ stfid, comid })}`
}

async function share(service: ShareService, options: ShareOptions): Promise<void> {
  const scene = await actionSheet<ShareCard['scene']>(
    [
      { value: 'WXSceneSession', text: t('share.friend', '我的好友') },
      { value: 'WXSceneTimeline', text: t('share.timeline', '朋友圈') },
    ],
    { title: t('share.title', '分享到微信') },
  )
  // Closed without a choice: nothing is sent and nothing is told.
  if (!scene) return
  const card: ShareCard = {
    type: 'web',
    url: options.url || invitation(),
    title: options.title || document.title,
    content: options.content || t('share.content', '布草洗涤与租赁服务'),
    thumbnail: `${siteUrl}/static/images/logo.png`,
    scene,
  }
  try {
    // Has to come before sending; if it fails, its own message is shown and the card isn't sent.
    if (!service.authenticated) await service.authorize()
  } catch (error) {
    return alert(t('share.authFailed', '认证授权失败：') + messageOf(error))
  }
  // Begins both the message of success and that of failure.
  const to = `${t('share.to', '分享到')}"${service.description}"`
  try {
    await service.send(card)
  } catch (error) {
    return alert(to + t('share.failed', '失败: ') + messageOf(error))
  }
  await alert(to + t('share.done', '成功！'))
}
