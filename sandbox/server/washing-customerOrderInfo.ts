// /washing/customerOrderInfo/…: work orders as the customer sees them.

import { billWorkOrders, payableOf } from '../world/billing'
import { now } from '../world/calendar'
import { termsOf } from '../world/people'
import { type Calls, ok, page, refuse, save } from './call'
import { requestPayment } from './payments'
import { askedOrders, listRow, payableWorkOrders, submitOf, withoutPieces } from './workOrders'

/**
 * Here the staff's company is the customer, so orders are matched by cusComId and not by comId.
 * Confirming fills the cusCheck fields of an order's submit, from which the list takes who checked
 * it and when.
 */
export const customerOrderInfo: Calls = {
  '/washing/customerOrderInfo/ajax/loadCustomerOrderInfoList': ({ params, staff, world }) => {
    // Filtered before paging, so that pages are cut from the customer's own orders only.
    const own = askedOrders(world, params).filter((order) => order.cusComId === staff.comId)
    const found = page(own, params)
    return ok({
      ...found,
      entities: found.entities.map((order) => {
        // An order that has no submit yet is listed all the same, with 0 and empty texts in the
        // check fields.
        const submit = submitOf(world, order.orderId)
        return {
          ...listRow(world, order),
          checkUserId: submit?.cusCheckUserId ?? 0,
          checkNickname: submit?.cusCheckUserName ?? '',
          checkTime: submit?.cusCheckTime ?? '',
        }
      }),
    })
  },

  '/washing/customerOrderInfo/ajax/loadCustomerWorkOrderInfo': ({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    // An absent order gives undefined, which differs from staff.comId, so it gets the same answer
    // as another customer's order or a cancelled one.
    if (order?.cusComId !== staff.comId || order.state !== 1) return refuse('工单不存在或已取消！')
    const submit = submitOf(world, order.orderId)
    const confirmer = world.people.get(submit?.cusCheckUserId)
    const bill = payableOf(world, order)
    // The washing amount goes out as amount, and orderTypeName follows orderType: 0 gives 收货单, any
    // other 送货单. Without a submit, submitId is an empty text.
    return ok(
      {
        ...withoutPieces(order),
        submitId: submit?.submitId ?? '',
        amount: order.washingAmount,
        orderTypeName: order.orderType === 0 ? '收货单' : '送货单',
      },
      {
        cusRef: termsOf(world, order),
        // The driver reports a position on the way.
        staffInfo:
          order.orderType === 1 && order.orderState === 0 ? { gps: '120.0861,30.2497' } : undefined,
        // Whoever pays one order must not be charged for the others of a batch that was given up.
        payOrder: bill?.orderDetails.length === 1 ? { orderId: bill.orderId } : undefined,
        cusCheckStaff: confirmer && {
          nickname: confirmer.nickname,
          loginName: confirmer.loginName,
        },
        rec: submit,
      },
    )
  },

  '/washing/customerOrderInfo/ajax/saveCusCheckWorkResult': save(({ params, staff, world }) => {
    const submit = world.submits.get(params.number('submitId'))
    const order = world.workOrders.get(submit?.orderId)
    // The request names the submit, and the order is reached through it, so either lookup can come
    // back empty. This test has to come first, since the next ones read fields of both.
    if (!submit || order?.cusComId !== staff.comId) return refuse('工单还没有提交，暂时不能确认！')
    if (order.state !== 1) return refuse('工单不存在或已取消！')
    // A submit is confirmed once. Whoever comes second is told the first one's name, and the first
    // one's time and note stay as they are.
    if (submit.cusCheckUserId) return refuse(`${submit.cusCheckUserName}已经确认过此工单！`)
    Object.assign(submit, {
      cusCheckUserId: staff.staffId,
      cusCheckUserName: staff.nickname,
      cusCheckTime: now(),
      cusCheckNote: params.text('cusCheckNote'),
    })
    return ok()
  }),

  '/washing/customerOrderInfo/ajax/saveBatchPay': ({ params, staff, world, site }) => {
    const parties = { cusComId: staff.comId, comId: params.number('receiveComId') }
    const sum = params.number('totalAmount')
    // The answer is either the orders or a text that says why they can't be paid, hence the check
    // by type. The total that the request gives goes along, and nothing is billed until this has
    // passed.
    const found = payableWorkOrders(world, params.split('orderIds'), parties, sum)
    if (typeof found === 'string') return refuse(found)
    // The bill has to be made first, because payment is requested for the order that
    // billWorkOrders returns.
    const order = billWorkOrders(world, found, params.text('payNote'))
    return ok(undefined, { extra: { payJson: requestPayment(site, order, staff) } })
  },
}
