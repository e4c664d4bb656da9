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

/** Gives the interface once WeChat has checked the ticket; rejects when it refuses. */
export async function configureWeixin(ticket: WeixinTicket): Promise<Weixin> {
  const { default: weixin } = await import('weixin-js-sdk')
  return new Promise((resolve, reject) => {
    // A refusal is told first, and then that the interface is ready all the same.
    weixin.error((error: unknown) => reject(error))
    weixin.ready(() => resolve(weixin))
    weixin.config({
      debug: false,
      appId: ticket.appid,
      timestamp: Number(ticket.timeStamp),
      nonceStr: ticket.nonceStr,
      signature: ticket.signature,
      jsApiList: [...jsApiList] as wx.jsApiList,
    })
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
