// /order/orderInfo/…: bills as the company that sends them and the one that pays them see them.
import { randomUUID } from 'node:crypto'
import type { OrderInfo } from '#business/payments'
import { billCustomer, cancel } from '../world/billing'
import { now } from '../world/calendar'
import { lacksBalance } from '../world/instalments'
import { amountDue, pay } from '../world/paying'
import { termsOf } from '../world/people'
import { billTopUp } from '../world/topUps'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { spreadsheet } from './download'
import { requestPayment } from './payments'

/**
 * One answer for an order that is absent, deleted or of no concern to the company, so the reply
 * doesn't tell which it was.
 */
const missing = () => refuse('订单不存在！')
/**
 * Holds for whatever state isn't 1. Orders in state 3 don't get this far, because find() drops
 * them, which leaves the 2 that updateState sets.
 */
const isCancelled = (order: OrderInfo) => order.state !== 1

/**
 * Either side of the bill will do here: comId owes it, receiveComId is paid. Handlers that need
 * one particular side check that themselves.
 */
const concerns = ({ staff }: Request, order: OrderInfo) =>
  staff.superStaff === 1 || [order.comId, order.receiveComId].includes(staff.comId)

/**
 * A cancelled order (state 2) is still found; a deleted one (state 3) is not, even for the
 * platform's staff.
 */
function find(request: Request): OrderInfo | undefined {
  const order = request.world.payables.get(request.params.text('orderId'))
  return order && order.state !== 3 && concerns(request, order) ? order : undefined
}

/** Only whoever gets the money can say that it has come, or ask for none. */
function findOwn(request: Request): OrderInfo | undefined {
  // Builds on find(), so deleted orders stay out. The platform's staff pass concerns() for any
  // order, but here their own company must be the receiver too.
  const order = find(request)
  return order?.receiveComId === request.staff.comId ? order : undefined
}

/** A hotel sees what it owes; laundries and makers see what is owed to them. The platform names a company, or none. */
function asked({ params, staff, world }: Request): OrderInfo[] {
  const isHotel = world.companies.get(staff.comId)?.comType === '02'
  // With comId 5 and receiveComId 9, hotel 5 and laundry 9 both list the order. A laundry that
  // owes a bill can open it through find() but doesn't get it in this list.
  const isOf = (order: OrderInfo) =>
    staff.superStaff === 1 || (isHotel ? order.comId : order.receiveComId) === staff.comId
  // An empty field or "-1" means no choice. Values are compared as text, so "0" picks out payState
  // 0 instead of passing for an absent filter.
  const is = (name: string, value: unknown) => ['', '-1', String(value)].includes(params.text(name))
  // Times are compared as text. "9" sorts after any year that starts with 1 or 2, so a missing end
  // leaves the range open; a missing start is "", which nothing sorts before.
  const [from, to] = [params.text('startDate'), params.text('endDate') || '9']
  // "5,10" becomes [5, 10]. An absent field gives an empty list, which lets all types through.
  const types = params.split('orderType').map(Number)
  // The end is compared with the first ten characters only, so a bill made at 18:00 on the last
  // day still counts. sort() works in place, but on the array that filter() made, and puts the
  // newest first.
  return world.payables
    .where((order) => order.state !== 3 && isOf(order))
    .filter((order) => !types.length || types.includes(order.orderType))
    .filter(({ orderTime }) => orderTime >= from && orderTime.slice(0, 10) <= to)
    .filter(
      (order) =>
        is('orderId', order.orderId) &&
        is('comId', order.comId) &&
        is('payState', order.payState) &&
        is('orderState', order.orderState),
    )
    .sort((a, b) => (a.orderTime < b.orderTime ? 1 : -1))
}

/** For an invoice: to whom it is usually made out, and who issues it. */
function invoicing({ params, world }: Request, { comId, receiveComId }: OrderInfo) {
  // number() reads an absent field as 0, and spreading the empty object adds nothing to the
  // answer.
  if (!params.number('isFp')) return {}
  const buyer = world.invoiceBuyers.find(({ cusComId }) => cusComId === comId)
  const { comName, businessLicenseNo } = world.companies.get(comId)!
  // Each field falls back by itself to the paying company's own record, and only where the buyer
  // has none: an empty text that was stored is kept.
  const fpTitle = {
    cusComName: buyer?.nsrmc ?? comName,
    businessLicenseNo: buyer?.nsrsbh ?? businessLicenseNo,
  }
  return { fpTitle, comInfo: world.companies.get(receiveComId) }
}

const closed = ({ orderStateName }: OrderInfo) => refuse(`订单${orderStateName}，不能支付！`)

/** Whoever owes an order can begin to pay it, as long as it can be paid as it stands. */
const payment =
  (prepare: (order: OrderInfo, request: Request) => unknown) => (request: Request) => {
    // Makes a handler around `prepare`, which runs last because it may leave something behind, as
    // makePayB2BRequest does in site.transfers. A refused attempt therefore begins nothing.
    const order = find(request)
    // Also catches an order that find() didn't give, as undefined equals no company. The
    // platform's staff can't pay for others here.
    if (order?.comId !== request.staff.comId) return missing()
    if (order.orderState !== 1) return closed(order)
    if (lacksBalance(request.world, order)) {
      return refuse('余额已用于其他付款，请从供货订单重新付款！')
    }
    return ok(undefined, { extra: { payJson: prepare(order, request) } })
  }

const byWeChat = (order: OrderInfo, { site, staff }: Request) => requestPayment(site, order, staff)

export const bills: Calls = {
  '/order/orderInfo/ajax/loadOrderInfo': (request) => {
    const order = find(request)
    if (!order) return missing()
    // Shares lie in a table of their own and go out beside the order, which is itself sent
    // unchanged.
    const shareList = request.world.shares.where(({ orderId }) => orderId === order.orderId)
    return ok(order, { extra: { shareList, ...invoicing(request, order) } })
  },

  '/order/orderInfo/ajax/loadOrderInfoList': (request) => ok(page(asked(request), request.params)),

  '/order/orderInfo/exportOrderInfoList': (request) =>
    spreadsheet('账单订单', [
      ['订单编号', '订单名称', '客户', '订单时间', '订单金额', '违约金', '已付金额', '支付状态'],
      ...asked(request).map((order) => [
        order.orderId,
        order.title,
        order.comName,
        order.orderTime,
        order.orderAmount,
        order.interestAmount,
        order.realPayAmount,
        order.payStateName,
      ]),
    ]),

  '/order/orderInfo/ajax/updateState': save((request) => {
    const order = findOwn(request)
    if (!order) return missing()
    // Any payState other than 0 blocks both cancelling and deleting, so a bill with money on it
    // stays.
    if (order.payState) return refuse('订单已有支付记录，不能取消或删除！')
    // Only 3 deletes. Everything else, an absent field included, means cancelling.
    const state = request.params.number('state') === 3 ? 3 : 2
    // A cancelled bill can't be cancelled again but can still be deleted.
    if (isCancelled(order) && state === 2) return refuse('订单已经取消！')
    // Runs before the new state is written, so it sees the old one. A bill that is cancelled first
    // and deleted later comes through here both times.
    cancel(order)
    Object.assign(order, { state, stateName: state === 3 ? '已删除' : '已取消', updateTime: now() })
    return ok()
  }),

  '/order/orderInfo/ajax/manualPay': save((request) => {
    const { params, staff, world } = request
    const order = findOwn(request)
    const amount = params.number('payAmount')
    if (!order) return missing()
    if (order.orderState !== 1) return closed(order)
    // Part payments are allowed: with 100 due, 40 and 100 pass, while 0 and 100.01 are refused.
    // `finish` goes on to pay() as isSettled.
    if (amount <= 0 || amount > amountDue(order)) return refuse('入账金额不正确！')
    pay(world, order, {
      payType: 'MANUAL',
      nickname: staff.nickname,
      amount,
      isSettled: params.text('finish') === '1',
    })
    // An empty note leaves the earlier one in place.
    if (params.has('note')) order.note = params.text('note')
    return ok()
  }),

  '/order/orderInfo/ajax/makePayWorkOrderInfoRequest': payment(byWeChat),
  '/order/orderInfo/ajax/getPayRequest': payment(byWeChat),
  '/order/orderInfo/ajax/makePayB2BRequest': payment((order, { site, staff }) => {
    // The first 18 characters of a UUID are its first three groups with their hyphens, 8 + 1 + 4 +
    // 1 + 4.
    const req_seq_id = randomUUID().slice(0, 18)
    // The amount is fixed at this moment. loadOrderInfoByPayNo finds the transfer again under the
    // same id, passed as payNo.
    site.transfers.set(req_seq_id, { order, payer: staff, amount: amountDue(order) })
    return { req_seq_id }
  }),

  '/order/orderInfo/ajax/loadOrderInfoByPayNo': ({ params, site, origin }) => {
    const payNo = params.text('payNo')
    const transfer = site.transfers.get(payNo)
    if (!transfer) return missing()
    const { order, payer, amount } = transfer
    // Made up for this answer and not stored in the order. An amount of 100 goes out as
    // 100.00000000000003, so whoever shows it has to round; payTime is empty as nothing has been
    // paid yet.
    const begun = {
      // Servers that add in fractions are off by a hair.
      payAmount: amount * (1 + Number.EPSILON),
      payTime: '',
      payType: 'HUIFU',
      nickname: payer.nickname,
      payUrl: ` ${origin}/sandbox/bank/${payNo} `,
    }
    // Spreading makes a new object with the begun payment in front, so the order's own log stays
    // as it was.
    return ok({ ...order, orderPayLogs: [begun, ...order.orderPayLogs] })
  },

  '/order/orderInfo/ajax/saveDepreciationChargeOrder': save(({ params, staff, world }) => {
    const comId = params.number('comId')
    const price = params.number('orderAmount')
    // Direction matters: the caller's company must be the supplier in these terms, and the one
    // billed its customer.
    if (!termsOf(world, { comId: staff.comId, cusComId: comId }))
      return refuse('此公司不是您的客户！')
    if (price <= 0) return refuse('折旧费必须大于0！')
    const line = { productId: 0, productInfo: { productName: '布草折旧费' }, createTime: now() }
    return ok(
      billCustomer(world, staff.comId, comId, {
        title: '布草折旧费',
        orderType: 5,
        note: params.text('note'),
        orderDetails: [{ ...line, buyCount: 1, price, sourceType: 0 }],
      }),
    )
  }),

  '/order/orderInfo/ajax/saveApplyProductOrder': save(({ params, staff, world }) => {
    if (!params.has('linkPhone') || !params.has('orderAddress')) return refuse('请填写联系方式！')
    const line = { productId: 0, productInfo: { productName: '布草样品' }, createTime: now() }
    // The reverse of the depreciation charge: here the maker sends the bill and the caller's
    // company receives it, at a price of 0.
    return ok(
      billCustomer(world, world.cast.maker.comId, staff.comId, {
        title: '申请布草样品',
        orderType: 10,
        note: `${params.text('linkName')} ${params.text('linkPhone')}`,
        orderDetails: [{ ...line, buyCount: 1, price: 0, sourceType: 0 }],
      }),
    )
  }),

  '/order/orderInfo/ajax/saveCusBalanceOrderInfo': ({ params, staff, world, site }) => {
    const comId = params.number('washingComId')
    // Here the caller is the customer, and the laundry is the one named in the request.
    const terms = termsOf(world, { comId, cusComId: staff.comId })
    const amount = params.number('rechargeAmount')
    if (!terms) return refuse('请选择洗涤公司！')
    if (amount <= 0) return refuse('充值金额不正确！')
    // The bill has to exist before payment is requested for it. If the payer then gives up, it
    // stays and can be paid through the other calls.
    const order = billTopUp(world, terms, amount)
    return ok(
      { orderId: order.orderId },
      { extra: { payJson: requestPayment(site, order, staff) } },
    )
  },
}
