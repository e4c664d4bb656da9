// WeChat's script interface: what a page shown in WeChat may ask of WeChat itself.
import type wx from 'weixin-js-sdk'

export type Weixin = typeof wx

/** What the server signs for the address of the page. */
export interface WeixinTicket {
  appid: string
  timeStamp: string | number
  nonceStr: string
  signature: string
}

/** All that any screen uses: WeChat takes one configuration a page. */
const jsApiList = [
  'checkJsApi',
  'chooseImage',
  'previewImage',
  'uploadImage',
  'downloadImage',
  'openLocation',
  'getLocation',
  'scanQRCode',
  'chooseWXPay',
  'onMenuShareTimeline',
  'onMenuShareAppMessage',
  'onMenuShareWeibo',
  'updateTimelineShareData',
  'updateAppMessageShareData',
]

/**
 * Gives the interface once WeChat has checked the ticket; rejects when it refuses. `tried` are functions that only a
 * page for trying them uses: with any, WeChat shows each answer itself.
 */
export async function configureWeixin(ticket: WeixinTicket, tried: string[] = []): Promise<Weixin> {
  const { default: weixin } = await import('./weixinSdk')
  return new Promise((resolve, reject) => {
    // A refusal is told first, and then that the interface is ready all the same.
    weixin.error((error: unknown) => reject(error))
    weixin.ready(() => resolve(weixin))
    weixin.config({
      debug: tried.length > 0,
      beta: tried.length > 0,
      appId: ticket.appid,
      timestamp: Number(ticket.timeStamp),
      nonceStr: ticket.nonceStr,
      signature: ticket.signature,
      jsApiList: [...jsApiList, ...tried] as wx.jsApiList,
    } as Parameters<Weixin['config']>[0])
  })
}

/** Asks WeChat one thing; answers nothing when the user cancels. */
export function askWeixin<Result>(
  // biome-ignore lint/suspicious/noExplicitAny: each call has options of its own
  ask: (options: any) => void,
  options: object = {},
): Promise<Result | undefined> {
  return new Promise((resolve, reject) => {
    ask({ ...options, success: resolve, cancel: () => resolve(undefined), fail: reject })
  })
}

export interface WeixinCard {
  title: string
  /** What stands below the title; the timeline shows the title only. */
  desc: string
  link: string
  /** Address of the small picture. */
  imgUrl: string
}

/** What WeChat's own menu sends when the user shares the page. Newer ones have other calls for it. */
export function shareInWeixin(weixin: Weixin, card: WeixinCard): void {
  const older = [weixin.onMenuShareAppMessage, weixin.onMenuShareTimeline, weixin.onMenuShareWeibo]
  const newer = [weixin.updateAppMessageShareData, weixin.updateTimelineShareData]
  for (const offer of older.some(Boolean) ? older : newer) offer?.(card as never)
}

/** What WeChat puts into every page that it shows, sometimes after the page's own scripts have run. */
interface WeixinBridge {
  invoke(name: string, options: unknown, answer: (result: { err_msg: string }) => void): void
}

const BRIDGE_AT_MOST = 5000

function weixinBridge(): Promise<WeixinBridge> {
  return new Promise((resolve, reject) => {
    const take = () => {
      const bridge: WeixinBridge | undefined = window.WeixinJSBridge
      if (bridge) resolve(bridge)
    }
    take()
    document.addEventListener('WeixinJSBridgeReady', take)
    setTimeout(reject, BRIDGE_AT_MOST, new Error('WeixinJSBridge'))
  })
}

/**
 * Pays with a payment request as the server made it. Only "ok" means paid, "cancel" is what the user chose,
 * and everything else tells what went wrong.
 */
export async function payInWeixin(payJson: unknown): Promise<string> {
  try {
    const bridge = await weixinBridge()
    const result = await new Promise<string>((resolve) =>
      bridge.invoke('getBrandWCPayRequest', payJson, ({ err_msg }) => resolve(err_msg)),
    )
    return /^get_brand_wcpay_request:(ok|cancel)$/.exec(result)?.[1] ?? result
  } catch (error) {
    return String(error)
  }
}
