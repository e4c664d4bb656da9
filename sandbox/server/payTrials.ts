// The trials of ways to pay. No money moves.
import { billCustomer } from '../world/billing'
import { type Calls, forAdministrators, ok, type Request, refuse, save } from './call'
import { requestPayment } from './payments'

/** Something to be paid to the administrator's own company. */
function prepare({ params, staff, world, site }: Request) {
  const price = params.number('amount')
  // A price of zero or less ends here, before an order or a payment request is made.
  if (price <= 0) return refuse('支付金额不正确！')
  // The same company id goes in twice, so the administrator's company stands on both sides of the
  // bill.
  const order = billCustomer(world, staff.comId, staff.comId, {
    title: '测试支付',
    orderType: 0,
    orderTypeName: '测试',
    orderDetails: [
      {
        productId: 0,
        productInfo: { productName: '测试支付' },
        createTime: '',
        buyCount: 1,
        price,
        sourceType: 0,
      },
    ],
  })
  // requestPayment puts the order into site.prepaid under a fresh id and hands that id out in
  // payJson. The counter finds the order by it, so the order has to be made first.
  return ok(undefined, { extra: { payJson: requestPayment(site, order, staff) } })
}

/** Tells how much would go to how many. */
const transfer = save(({ params }) => {
  const receivers = params.rows('openId', 'amount')
  // The test is written as "not above zero" because an amount that is no number becomes NaN, and a
  // plain "<= 0" would let it pass.
  if (receivers.some(({ openId, amount }) => !openId || !(Number(amount) > 0))) {
    return refuse('接收人信息不完整！')
  }
  // Number() makes this a sum even if the amounts are texts, which + would join. Amounts 10 and
  // 2.5 give "2人，共12.50元".
  const sum = receivers.reduce((all, { amount }) => all + Number(amount), 0)
  return { ...ok(), message: `${receivers.length}人，共${sum.toFixed(2)}元` }
})

export const payTrials: Calls = forAdministrators({
  '/order/orderInfo/testHuifu': prepare,
  '/order/orderInfo/testHuifuShare': prepare,
  '/order/orderInfo/testccb': prepare,
  '/test/pay/huifu/testPayAndShare': prepare,
  '/test/testCCB/pay': save(({ params }) => ok({ amount: params.text('amount') })),
  '/test/testDistribution': () => ok(),
  '/test/pay/huifu/transfer': transfer,
  '/test/pay/weixin/transfer': transfer,
  '/test/pay/huifu/refund': save(({ params }) =>
    params.has('hfReqId')
      ? { ...ok(), message: `已退款${params.text('amount')}元` }
      : refuse('原支付单号不存在！'),
  ),
})
