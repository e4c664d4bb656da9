// Customers pay in advance online. The balance rises once the money is there.
import type { OrderInfo } from '#business/payments'
import { recharge } from './balances'
import { billCustomer } from './billing'
import { now } from './calendar'
import { carriesOn } from './paying'
import { type Terms, termsOf } from './people'
import type { World } from './world'

/**
 * Both halves share it: the bill is marked with this number, and the handler below knows a paid
 * top-up by it.
 */
const topUp = 9

export function billTopUp(world: World, terms: Terms, amount: number): OrderInfo {
  const line = { productId: terms.refId, productInfo: { productName: '余额充值' } }
  return billCustomer(world, terms.comId, terms.cusComId, {
    title: '余额充值',
    orderType: topUp,
    orderDetails: [{ ...line, createTime: now(), buyCount: 1, price: amount, sourceType: 0 }],
  })
}

carriesOn('topUps', (world, order, { payAmount }) => {
  // The order names the two sides the other way round: whoever receives it is the company of the
  // terms, whoever placed it the customer.
  const terms = termsOf(world, { comId: order.receiveComId, cusComId: order.comId })
  if (order.orderType !== topUp || !terms) return
  const given = { rechargeAmount: payAmount, rechargeType: 0, note: '' } as const
  // The amount paid is credited, and the order then points to the recharge made for it.
  order.refId = recharge(world, terms, given).id
})
