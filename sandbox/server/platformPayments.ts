// What the platform's administrators see of all companies' payments, and do about them.
import type { PaidMonthlyBill, PaidOrder } from '#business/finance'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import { spreadsheet } from './download'
import { isWithin, type Transaction, transactionsIn } from './transactions'

/**
 * The orderType by which paidBills tells monthly bills from other payments.
 */
const MONTHLY_BILL = 4

/**
 * The fields that both lists share, renamed from the transaction's own names to those the client
 * reads.
 */
const common = (paid: Transaction) => ({
  title: paid.title,
  receive_com_name: paid.comName,
  cus_com_name: paid.cusComName,
  order_amount: paid.orderAmount,
  pay_time: paid.payTime,
  pay_type: paid.payType,
})

const paidOrders = (request: Request): PaidOrder[] => {
  const { params, world } = request
  // A company that isn't named in the request sets no limit. Both receiver and payer can be given,
  // and then a payment must match the two.
  const isOf = (name: string, comId: number) => !params.has(name) || params.number(name) === comId
  return transactionsIn(world)
    .filter(
      (each) =>
        isOf('recieveComId', each.comId) &&
        isOf('cusComId', each.cusComId) &&
        isWithin(request, each.payTime, 'startDate', 'endDate'),
    )
    .map((each) => ({ ...common(each), pay_no: each.payNo, pay_amount: each.payAmount }))
}

const paidBills = (request: Request): PaidMonthlyBill[] => {
  // Unlike paidOrders, this takes several receivers at once. They become numbers because includes
  // compares strictly and comId is a number; an empty list lets the bills of all companies
  // through.
  const receivers = request.params.split('recieveComId').map(Number)
  return transactionsIn(request.world)
    .filter(
      ({ orderType, comId, payTime }) =>
        orderType === MONTHLY_BILL &&
        (!receivers.length || receivers.includes(comId)) &&
        isWithin(request, payTime, 'startDate', 'endDate'),
    )
    .map((each) => ({
      ...common(each),
      order_id: each.orderId,
      interest_amount: each.interestAmount,
      return_pay_amount: each.payAmount,
    }))
}

/**
 * The list and the export of monthly bills both draw on paidBills, so the same request finds the
 * same bills, but the export isn't cut into pages. In the export, the headings and the values
 * below them must keep the same order, as nothing else ties them together. The amount shown there
 * is what was paid, not the order's amount.
 */
export const platformPayments: Calls = forAdministrators({
  '/order/orderInfo/ajax/loadPayedOrderList': (request) =>
    ok(page(paidOrders(request), request.params)),

  '/order/orderInfo/sys/loadPayedMonthlyOrderInfoList': (request) =>
    ok(page(paidBills(request), request.params)),

  '/order/orderInfo/sys/exportPayedMonthlyOrderInfoList': (request) =>
    spreadsheet('账单支付情况', [
      ['支付单号', '支付名称', '收款方', '付款方', '支付金额', '支付时间'],
      ...paidBills(request).map((bill) => [
        bill.order_id,
        bill.title,
        bill.receive_com_name,
        bill.cus_com_name,
        bill.return_pay_amount,
        bill.pay_time,
      ]),
    ]),

  '/pay/payQuery/queryAndUpdatePayState': ({ params, world }) =>
    transactionsIn(world).find(({ payNo }) => payNo === params.text('payNo'))
      ? ok()
      : refuse('支付流水号不存在！'),

  '/sys/weixinPay/unfreeze': save(({ params }) =>
    params.has('subMchId') && params.has('outTradeNo') ? ok() : refuse('参数不完整！'),
  ),
})
