// The other apps on the handheld that the client turns to: WeChat for signing in, sharing and paying.
import { html, render } from 'lit-html'
import type { AppPayment, AppShare, AppSignIn, ShareCard, SignInService } from '#host'
import { sampleUsers } from '../client'
import { meetCounter } from '../counter'
import { say } from '../texts'
import { ask } from './screen'
import type { TrayPanel } from './tray'

/**
 * Failures reach the client as errors with a code: -2 when the person cancelled, -1 for other
 * refusals of a payment.
 */
const refused = (message: string, code = -2) => Object.assign(new Error(message), { code })

/**
 * Carries the choice from authorize to login, which therefore have to be called in this order.
 */
let picked = ''
const weixin = {
  id: 'weixin',
  authorized: false as boolean,
  userInfo: undefined as SignInService['userInfo'],

  async authorize() {
    // Users without a unionid can't be offered, since it is the value that a button answers with.
    const users = (await sampleUsers()).users.filter((user) => user.unionid)
    const buttons = users.map(({ nickname, comName, unionid }) => ({
      text: [nickname, comName].filter(Boolean).join(' · '),
      value: unionid!,
    }))
    const unionid = await ask(say('WeChat: who signs in?', '微信：谁在登录？'), '', buttons)
    if (!unionid) throw refused('cancelled')
    picked = unionid
    // A new choice isn't signed in yet; login sets the user and this flag together.
    weixin.authorized = false
  },

  async login() {
    weixin.userInfo = { unionid: picked }
    weixin.authorized = true
  },
}

export const signIn: AppSignIn = { services: async () => [weixin] }

const cards: ShareCard[] = []
/**
 * Set when the tray draws the panel, which has to happen before a card is sent, because sending
 * redraws the list.
 */
let list: HTMLElement

export const sharedPanel: TrayPanel = {
  title: say('Shared', '已分享'),
  draw(place) {
    list = place
    drawCards()
  },
}

const drawCard = (card: ShareCard) => html`<a class="shared" href=${card.url} target="_blank">
  <b>${card.title}</b><span>${card.content}</span>
  <small>${card.scene === 'WXSceneSession' ? say('To a friend', '发送给朋友') : say('To all friends', '分享到朋友圈')}: ${card.url}</small>
</a>`

const drawCards = () =>
  render(
    cards.length ? cards.map(drawCard) : html`<p>${say('Nothing shared yet.', '还没有分享。')}</p>`,
    list,
  )

/**
 * Kept outside the service, as each call of services builds a new object; the getter lets all of
 * them see the permission.
 */
let mayShare = false
export const share: AppShare = {
  services: async () => [
    {
      id: 'weixin',
      description: '微信',
      get authenticated() {
        return mayShare
      },
      async authorize() {
        mayShare = true
      },
      async send(card) {
        // The card itself is the question. Closing it without an answer rejects the call, and the
        // card isn't added to the list.
        if (
          !(await ask(say('WeChat', '微信'), drawCard(card), [
            { text: say('Send', '发送'), value: true, main: true },
          ]))
        ) {
          throw refused('cancelled')
        }
        cards.unshift(card)
        drawCards()
      },
    },
  ],
}

export const payment: AppPayment = {
  channels: async () => [{ id: 'wxpay', description: '微信支付', serviceReady: true }],
  async request(_, payJson) {
    // The order may come as JSON text or as an object. The comparison below is strict, so a
    // partnerid given as a number is refused.
    const { prepayid, partnerid } = typeof payJson === 'string' ? JSON.parse(payJson) : payJson
    // Like WeChat, which knows merchants by the digits as they were signed.
    if (partnerid !== '1900000109') throw refused('partnerid', -1)
    // The counter supplies the bill and the choices, this side only shows them; the counter's
    // result decides the outcome.
    const result = await meetCounter(String(prepayid), ({ title, payee, amount }, choices) =>
      ask(
        say('WeChat Pay', '微信支付'),
        html`<p>${payee}</p><p class="amount big">${amount}</p><p>${title}</p>`,
        choices,
      ),
    )
    // Anything but "ok" rejects with the result as its message: "cancel" gets -2, every other
    // result -1.
    if (result !== 'ok') throw refused(result, result === 'cancel' ? -2 : -1)
  },
}
