// /order/orderInfo/…: payable orders and the ways to pay them.
import { billWorkOrders } from '../world/billing'
import { pay } from '../world/paying'
import { type Calls, ok, refuse, save } from './call'
import { forWeixinBrowser, requestPayment } from './payments'
import { payableWorkOrders } from './workOrders'

export const orderInfo: Calls = {
  /** For a work order that nothing bills yet. Without a fee it is settled at once. */
  '/order/orderInfo/savePayWorkOrderInfo': ({ params, staff, world, site }) => {
    // Gives either the work orders or a text that says why they can't be paid, hence the check on
    // the type.
    const found = payableWorkOrders(world, [params.text('workOrderId')], { cusComId: staff.comId })
    if (typeof found === 'string') return refuse(found)
    const order = billWorkOrders(world, found)
    // With nothing to pay there is no payment to request. The answer then carries no `json`, which
    // is how the two outcomes differ.
    if (order.orderAmount === 0) {
      pay(world, order, { payType: 'BALANCE', nickname: staff.nickname })
      return ok(undefined, { extra: {} })
    }
    const { prepayid } = requestPayment(site, order, staff)
    // `json` is a text that holds JSON, so the page has to parse it once more.
    return ok(undefined, { extra: { json: JSON.stringify(forWeixinBrowser(prepayid)) } })
  },

  '/order/orderInfo/ajax/saveManualBatchPayWorkOrder': save(({ params, staff, world }) => {
    const comId = params.number('receiveComId')
    if (comId !== staff.comId) return refuse('只能登记本公司工单的支付！')
    // number() would turn an absent total into 0, which would look like a stated sum of 0;
    // undefined keeps the two apart.
    const sum = params.has('totalAmount') ? params.number('totalAmount') : undefined
    const found = payableWorkOrders(world, params.split('workOrderIds'), { comId }, sum)
    if (typeof found === 'string') return refuse(found)
    // One bill for each customer: work orders of customers 4, 4 and 7 make two bills, each
    // registered as paid at once.
    for (const cusComId of new Set(found.map((each) => each.cusComId))) {
      const ofCustomer = found.filter((each) => each.cusComId === cusComId)
      const order = billWorkOrders(world, ofCustomer, params.text('payNote'))
      pay(world, order, { payType: 'MANUAL', nickname: staff.nickname })
    }
    return ok()
  }),
}
