// The text messages that the server would have sent: nobody gets a real one from the sandbox.
import { html, render } from 'lit-html'
import { type SmsMessage, smsMessages } from './client'
import { say } from './texts'

const EVERY = 3000

const draw = ({ mobile, text, time }: SmsMessage) => html`<li>
  ${text}<br /><span class="muted">${mobile} · ${time}</span>
</li>`

/** Keeps the list up to date for as long as the page is looked at. */
export function drawSms(place: HTMLElement): void {
  const show = async () => {
    if (document.hidden) return
    const messages = await smsMessages().catch(() => undefined)
    if (!messages) return
    const none = html`<p>${say('No text messages yet.', '还没有短信。')}</p>`
    render(messages.length ? html`<ul>${messages.map(draw)}</ul>` : none, place)
  }
  show()
  setInterval(show, EVERY)
  document.addEventListener('visibilitychange', show)
}
