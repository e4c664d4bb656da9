// /order/orderInfo/…: payments that wait to be divided among their receivers.
import type { OrderInfo, OrderPayLog } from '#business/payments'
import { divide, isWashingFee, payNoOf, splitOf } from '../world/shares'
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'

/**
 * One logged payment with its order. An order paid in two parts yields two of these, each divided
 * by itself.
 */
interface Payment {
  /**
   * Worked out by payNoOf() from order and log together, and used as the key in world.divided.
   */
  payNo: string
  order: OrderInfo
  log: OrderPayLog
}

/** Only the platform divides them by hand. */
function unshared({ world, staff }: Request): Payment[] {
  // Others get an empty list, not a refusal. Because find() searches the same list, this one check
  // guards all three calls.
  if (staff.superStaff !== 1) return []
  return world.payables
    .where(isWashingFee)
    .flatMap((order) =>
      order.orderPayLogs.map((log) => ({ payNo: payNoOf(order, log), order, log })),
    )
    .filter(({ payNo }) => !world.divided.has(payNo))
}

/**
 * Looks the payment up afresh for each request, so one that has entered world.divided since the
 * list was loaded is refused and `run` isn't called.
 */
function find(request: Request, run: (payment: Payment) => Answer): Answer {
  const payNo = request.params.text('payNo')
  const payment = unshared(request).find((each) => each.payNo === payNo)
  return payment ? run(payment) : refuse('此支付单不存在或已经分佣！')
}

export const sharing: Calls = {
  '/order/orderInfo/ajax/listNotShareOrder': (request) => {
    const { params } = request
    const [from, to] = [params.text('startDate'), params.text('endDate') || '9']
    // comId means the company that was paid. The last day counts in full, since only the first ten
    // characters of payTime are compared with it.
    const found = unshared(request).filter(
      ({ order, log }) =>
        (!params.has('comId') || order.receiveComId === params.number('comId')) &&
        log.payTime >= from &&
        log.payTime.slice(0, 10) <= to,
    )
    // comName is the receiver's name and note the order's title, not the fields of those names in
    // the order.
    return ok(
      found.map(({ payNo, order, log }) => ({
        orderId: order.orderId,
        payNo,
        comName: order.receiveComName,
        note: order.title,
        payAmount: log.payAmount,
        payTime: log.payTime,
        nickname: log.nickname,
        payType: log.payType,
      })),
    )
  },

  '/order/orderInfo/ajax/getSplitter': (request) =>
    find(request, ({ order, log }) => ok(splitOf(request.world, order, log))),

  '/order/orderInfo/ajax/payNotShareOrder': save((request) =>
    find(request, ({ order, log }) => {
      divide(request.world, order, log)
      return ok()
    }),
  ),
}
