// The first script of every page that the sandbox serves: it gives the page the surroundings it would find
// on the device that the sandbox plays. The delivered files never contain it.
import type { Handheld } from './handheld/main'
import { wechatBridge } from './wechatBridge'

/** Makes the page believe that another browser shows it. */
function playBrowser(userAgent: string): void {
  Object.defineProperty(navigator, 'userAgent', { get: () => userAgent })
}

const android = 'Mozilla/5.0 (Linux; Android 10; SANDBOX'
const chrome =
  'AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/80.0.3987.99 Mobile Safari/537.36'

const wechat =
  'Mozilla/5.0 (Linux; Android 13; 22081212C Build/TKQ1.220829.002; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/116.0.0.0 Mobile Safari/537.36 XWEB/1160065 MMWEBSDK/20231202 MicroMessenger/8.0.47.2560(0x28002F35) WeChat/arm64 Weixin NetType/WIFI Language/zh_CN ABI/arm64'

// Frames within the app's pages run in the same web view, but only the pages of windows get the services.
const handheld = window.top !== window && handheldAbove()

if (handheld) {
  playBrowser(`${android}; wv) ${chrome}`)
  handheld.enter(window)
  // A phone draws its scroll bars over the page, where they take no room.
  const style = document.createElement('style')
  style.textContent = '::-webkit-scrollbar { display: none }'
  document.head.append(style)
} else if (location.hostname === 'wechat.localhost') {
  playBrowser(wechat)
  Object.assign(window, { WeixinJSBridge: wechatBridge })
}

function handheldAbove(): Handheld | undefined {
  try {
    return window.top?.handheld
  } catch {
    return undefined // another site's page holds this one
  }
}
