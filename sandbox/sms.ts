// The codes that the server would have sent by text message: nobody gets a real one from the sandbox.
import { html, render } from 'lit-html'
import { type SmsCode, smsCodes } from './client'
import { say } from './texts'

const EVERY = 3000

const draw = ({ mobile, code, time }: SmsCode) => html`<li>
  <b>${code}</b> <span class="muted">${mobile} · ${time}</span>
</li>`

/** Keeps the list up to date for as long as the page is looked at. */
export function drawSms(place: HTMLElement): void {
  const show = async () => {
    if (document.hidden) return
    const codes = await smsCodes().catch(() => undefined)
    if (!codes) return
    const none = html`<p>${say('No codes sent yet.', '还没有验证码。')}</p>`
    render(codes.length ? html`<ul>${codes.map(draw)}</ul>` : none, place)
  }
  show()
  setInterval(show, EVERY)
  document.addEventListener('visibilitychange', show)
}
