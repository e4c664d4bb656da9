// Payments through WeChat: the server makes out a payment request, the payer meets WeChat's counter with it,
// and WeChat tells the server when it has the money.
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { OrderInfo } from '#business/payments'
import type { CounterAnswer, CounterBill } from '../client'
import { amountDue, pay } from '../world/paying'
import type { Person } from '../world/people'
import type { Site } from './site'

/** The request in both forms: WeChat's browser reads `package`, the app `prepayid` and the merchant's number. */
export function requestPayment(site: Site, order: OrderInfo, payer: Person) {
  const prepayId = randomUUID()
  site.prepaid.set(prepayId, { order, payer, isPaid: false })
  return {
    ...forWeixinBrowser(prepayId),
    prepayid: prepayId,
    partnerid: '1900000109',
    extdata: null,
  }
}

export const forWeixinBrowser = (prepayId: string) => ({
  appId: 'wxsandbox',
  timeStamp: String(Math.floor(Date.now() / 1000)),
  nonceStr: randomUUID(),
  package: `prepay_id=${prepayId}`,
  signType: 'RSA',
  paySign: 'sandbox',
})

export const counter = new Hono<{ Variables: { site: Site } }>()

counter.get('/:prepayId', (context) => {
  const prepaid = context.var.site.prepaid.get(context.req.param('prepayId'))
  if (!prepaid) return context.notFound()
  const { title, receiveComName } = prepaid.order
  return context.json({
    title,
    receiveComName,
    amount: amountDue(prepaid.order),
  } satisfies CounterBill)
})

counter.post('/:prepayId', (context) => {
  const { site } = context.var
  const prepaid = site.prepaid.get(context.req.param('prepayId'))
  const answer = (message: string) => context.json({ message } satisfies CounterAnswer)
  if (!prepaid) return answer('支付请求无效')
  const { order, payer } = prepaid
  // WeChat takes money for an order only once, whichever request it comes with.
  if ([...site.prepaid.values()].some((each) => each.order === order && each.isPaid)) {
    return answer('该订单已支付')
  }
  if (order.orderState !== 1) return answer('该订单已关闭')
  prepaid.isPaid = true
  // The news can be slower than the payer's way back to the client: it comes once no fault holds it up.
  const tell = () => {
    if (site.faults.find('/sandbox/counter')?.kind === 'slow') setTimeout(tell, 100)
    else pay(site.world, order, { payType: 'WEIXIN', nickname: payer.nickname })
  }
  tell()
  return answer('')
})
