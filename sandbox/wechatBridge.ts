// What WeChat offers to a page that it shows. WeChat's own script, which the client loads, speaks with it.
import { choosePictures } from './album'
import { type AtCounter, meetCounter } from './counter'
import { say } from './texts'

type Result = Record<string, unknown>
type Method = (options: Record<string, string>) => Promise<Result> | Result

const chosen = new Map<string, File>()

/** WeChat's own page over the client's: a picture, a place. A tap leads back. */
function show(content: HTMLElement): Result {
  const page = document.createElement('div')
  page.style.cssText =
    'position:fixed;z-index:99999;top:0;right:0;bottom:0;left:0;display:grid;place-items:center;padding:24px;background:#111;color:#fff;white-space:pre-line'
  page.append(content)
  page.onclick = () => page.remove()
  document.body.append(page)
  return {}
}

function text(content: string): HTMLElement {
  const element = document.createElement('p')
  element.textContent = content
  return element
}

/** The counter's sheet over the page. Only its buttons lead back; who leaves the page gives no answer. */
const askPayer: AtCounter = ({ title, payee, amount }, choices) =>
  new Promise((resolve) => {
    const sheet = document.createElement('section')
    sheet.setAttribute('role', 'dialog')
    sheet.setAttribute('aria-label', say('WeChat Pay', '微信支付'))
    sheet.style.cssText =
      'position:fixed;z-index:99999;right:0;bottom:0;left:0;padding:24px;background:#fff;box-shadow:0 0 0 100vh rgba(0,0,0,.6);text-align:center'
    sheet.append(text(payee), text(amount), text(title))
    ;(sheet.children[1] as HTMLElement).style.cssText = 'font-size:36px;font-weight:600'
    for (const { text: label, value } of [
      ...choices,
      { text: say('Cancel', '取消'), value: undefined },
    ]) {
      const button = document.createElement('button')
      button.textContent = label
      button.style.cssText =
        'display:block;width:100%;margin-top:12px;padding:12px;border:0;border-radius:8px;font-size:17px'
      if (value === 'pay') Object.assign(button.style, { background: '#07c160', color: '#fff' })
      button.onclick = () => {
        sheet.remove()
        resolve(value)
      }
      sheet.append(button)
    }
    document.body.append(sheet)
  })

async function pay(options: Record<string, string>): Promise<string> {
  const [, prepayId] = /^prepay_id=(.+)/.exec(options.package ?? '') ?? []
  return prepayId ? meetCounter(prepayId, askPayer) : 'fail'
}

const methods: Record<string, Method> = {
  /** The configuration: right when the server signed it for this very page. */
  async preVerifyJSAPI({ verifyNonceStr = '', verifyTimestamp = '', verifySignature = '' }) {
    const [url = ''] = location.href.split('#')
    const query = new URLSearchParams({ nonceStr: verifyNonceStr, timeStamp: verifyTimestamp, url })
    const right = await fetch(`/sandbox/wechat-signature?${query}`)
    if ((await right.text()) !== verifySignature) throw new Error('invalid signature')
    return {}
  },

  async chooseImage({ count }) {
    const files = await choosePictures(Number(count) > 1)
    if (!files.length) throw new Error('cancel')
    const localIds = files.map((file) => {
      const id = `weixin://resourceid/${chosen.size + 1}`
      chosen.set(id, file)
      return id
    })
    return { localIds }
  },

  async uploadImage({ localId = '' }) {
    const answer = await fetch('/sandbox/wechat-media', {
      method: 'POST',
      body: chosen.get(localId)!,
    })
    return { serverId: await answer.text() }
  },

  geoLocation: () => ({ latitude: 30.274172, longitude: 120.021563 }),

  imagePreview({ current = '' }) {
    const picture = new Image()
    picture.src = current
    picture.style.cssText = 'max-width:100%;max-height:100%'
    return show(picture)
  },

  openLocation: ({ name, address, latitude, longitude }) =>
    show(
      text(
        [
          say('A place on WeChat’s map', '微信地图上的位置'),
          name,
          address,
          `${longitude},${latitude}`,
        ].join('\n'),
      ),
    ),

  sendAppMessage: ({ title, desc, link }) =>
    show(text([say('Shared with a friend', '分享给朋友'), title, desc, link].join('\n'))),

  openWXDeviceLib: () => ({ bluetoothState: 'on' }),
  getWXDeviceInfos: () => ({ deviceInfos: [{ deviceId: 'A100-0417', state: 'connected' }] }),

  scanQRCode() {
    const resultStr = prompt(say('What does the camera see?', '摄像头看到的编码：'))
    if (resultStr === null) throw new Error('cancel')
    return { resultStr }
  },
}

/** What the page wants to hear of, for example that the user shares it. */
const heard = new Map<string, (event: Result) => void>()

export const wechatBridge = {
  async invoke(name: string, options: Record<string, string>, answer: (result: Result) => void) {
    if (name === 'getBrandWCPayRequest') {
      return answer({ err_msg: `get_brand_wcpay_request:${await pay(options)}` })
    }
    const method = methods[name]
    // The script would tell WeChat how fast it was.
    if (name === 'getNetworkType') return
    try {
      if (!method) throw new Error('fail, the simulated WeChat doesn’t offer it')
      answer({ errMsg: `${name}:ok`, ...(await method(options)) })
    } catch (error) {
      answer({ errMsg: `${name}:${(error as Error).message}` })
    }
  },
  on(event: string, hear: (event: Result) => void) {
    heard.set(event, hear)
  },
  /** WeChat's own menu has "Send to a friend", which takes the card that the page has laid ready. */
  share: () => heard.get('menu:share:appmessage')?.({}),
}
