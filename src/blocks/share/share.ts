// Sharing a card to WeChat: a chat or the timeline.
import {
  appRuntime,
  type ShareCard,
  type ShareService,
  shareInWeixin,
  type WeixinCard,
} from '#host'
import { actionSheet, alert } from '#kit'
import { getLoginInfo, isWeiXin, t } from '#runtime'
import { initWeixin, inviteLink, type TicketAnswer } from '#runtime/services'
import { siteUrl } from '#settings'

interface ShareOptions {
  /** Id of the share button in the installed app. */
  picker: string
  /** Where the card of the app leads. */
  url: string
  /** What WeChat's own menu says of the page, which it shares as it is. */
  weixin: { title?: string; content: string }
}

const messageOf = (error: unknown): string =>
  error instanceof Error ? error.message : JSON.stringify(error)

const me = () => {
  const { staffId: stfid, comId: comid } = getLoginInfo()
  return { stfid, comid }
}

const logo = `${siteUrl}/static/images/logo.png`

export function initShare(options: ShareOptions): void {
  if (isWeiXin()) initWeixinShare(options)
  else if (appRuntime()) initPlusShare(options)
}

/** What a card says of its page. */
type Words = Pick<WeixinCard, 'title' | 'desc'>

/**
 * Lays a card ready for WeChat's own menu, once its words and the server's ticket are there, whichever comes last.
 * Gives the answer that the ticket came with, as soon as it is there.
 */
async function layCard(
  words: Words | Promise<Words | undefined>,
  linkIn: (ticket: TicketAnswer) => string,
): Promise<TicketAnswer | undefined> {
  let ticket: TicketAnswer | undefined
  const weixin = await initWeixin({ showQrCode: 1, callback: (answer) => (ticket = answer) })
  if (!weixin || !ticket) return ticket
  const link = linkIn(ticket)
  Promise.resolve(words).then(
    (said) => said && shareInWeixin(weixin, { ...said, link, imgUrl: logo }),
  )
  return ticket
}

const initWeixinShare = ({ weixin: { title, content } }: ShareOptions) =>
  layCard({ title: title || document.title, desc: content }, ({ data, extra }) =>
    inviteLink(data.url, extra?.initeParam || me()),
  )

/**
 * For a page that everybody may read. WeChat shares it, and nothing else does; its link names who shares it, unless it
 * has a query already.
 */
export async function sharePublicPage(
  words: Words | Promise<Words | undefined>,
): Promise<TicketAnswer | undefined> {
  if (!isWeiXin()) return undefined
  return layCard(words, ({ data: { url }, extra }) =>
    url.includes('?') || !extra?.initeParam ? url : `${url}?${extra.initeParam}`,
  )
}

async function initPlusShare({ picker, url }: ShareOptions): Promise<void> {
  let services: ShareService[] = []
  try {
    services = await appRuntime()!.share.services()
  } catch (error) {
    alert(t('share.servicesFailed', '获取分享服务列表失败：') + messageOf(error))
  }
  const weixin = services.find((service) => service.id === 'weixin')
  document.getElementById(picker)?.addEventListener('click', () => {
    if (weixin) share(weixin, url)
    else alert(t('share.notSupported', '当前环境不支持微信分享操作!'))
  })
}

async function share(service: ShareService, url: string): Promise<void> {
  const scene = await actionSheet<ShareCard['scene']>(
    [
      { value: 'WXSceneSession', text: t('share.friend', '我的好友') },
      { value: 'WXSceneTimeline', text: t('share.timeline', '朋友圈') },
    ],
    { title: t('share.title', '分享到微信') },
  )
  if (!scene) return
  const card: ShareCard = {
    type: 'web',
    url,
    title: document.title,
    content: t('share.content', '布草洗涤与租赁服务'),
    thumbnail: logo,
    scene,
  }
  try {
    if (!service.authenticated) await service.authorize()
  } catch (error) {
    return alert(t('share.authFailed', '认证授权失败：') + messageOf(error))
  }
  const to = `${t('share.to', '分享到')}"${service.description}"`
  try {
    await service.send(card)
  } catch (error) {
    return alert(to + t('share.failed', '失败: ') + messageOf(error))
  }
  await alert(to + t('share.done', '成功！'))
}
