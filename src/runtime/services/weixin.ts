// WeChat's script interface, opened with a ticket that the server signs for the page.
import { configureWeixin, type Weixin, type WeixinTicket } from '#host'
import { toast } from '#kit'
import { type Answer, load } from '#runtime'

export type TicketAnswer = Answer<WeixinTicket & { url: string }>

interface WeixinOptions {
  /** 1 has the server add what a shared link needs: `extra.initeParam` and `extra.qrcodeUrl`. */
  showQrCode?: 0 | 1
  onReady?: (answer: TicketAnswer) => void
  callback?: (answer: TicketAnswer) => void
}

/** One answer for each kind of ticket, asked for once; WeChat itself is configured with the first. */
const tickets = new Map<number, Promise<TicketAnswer | undefined>>()
let configured: Promise<Weixin> | undefined

async function loadTicket(showQrCode: 0 | 1): Promise<TicketAnswer | undefined> {
  const answer: TicketAnswer | undefined = await load(
    '/wx/ajax/loadJsapi',
    { url: location.href.split('#')[0], showQrCode },
    { tell: toast },
  )
  // The next caller tries again.
  if (!answer) tickets.delete(showQrCode)
  return answer
}

/**
 * Gives WeChat's script interface once it is ready, and calls `onReady` and `callback` with the ticket's answer.
 * When the server or WeChat refuses, the user is told and nothing comes back.
 */
export async function initWeixin({
  showQrCode = 0,
  onReady,
  callback,
}: WeixinOptions = {}): Promise<Weixin | undefined> {
  const asked = tickets.get(showQrCode) ?? loadTicket(showQrCode)
  tickets.set(showQrCode, asked)
  const answer = await asked
  if (!answer) return undefined
  configured ??= configureWeixin(answer.data)
  const weixin = await configured.catch((error) => {
    configured = undefined
    tickets.clear()
    if (error?.errMsg) toast(error.errMsg)
  })
  if (!weixin) return undefined
  onReady?.(answer)
  callback?.(answer)
  return weixin
}
