// What customers have been billed: paid and unpaid, in parts, from a balance, and what went into another bill.
// Behind each bill for a month's washing stands a statement.
import type { OrderInfo, PayType } from '#business/payments'
import { billCustomer } from './billing'
import { settlement } from './bookings'
import { format, monthName } from './calendar'
import { OF_STATEMENT } from './makeStatements'
import { pay } from './paying'
import { recallStatement } from './sampleStatements'
import type { World } from './world'

/**
 * Builds the bills of four customers, one per call of `add`, with dates counted back from today. A
 * bill for washing first gets a statement, whose `repId` goes into its first line; the statement
 * is then given the bill's `orderId`, so that either leads to the other. Interest is put on the
 * order before a payment is made, and the fields in `more` are laid over it last.
 */
interface Sample {
  /** The month, counted back from this one. */
  ago: number
  amount: number
  interest?: number
  paid?: [payType: PayType, amount?: number]
  more?: Partial<OrderInfo>
}

const OF_BOOKINGS = 12

export function makeSampleBills(world: World): void {
  const { calendar, cast } = world
  const { laundry, payer, large, prepaid, guesthouse } = cast
  const payerOf = (cusComId: number) =>
    world.people.find(({ comId }) => comId === cusComId)?.nickname ?? ''
  const add = (cusComId: number, sample: Sample, orderType: 4 | 5 = 4) => {
    const { ago, amount, interest = 0, paid, more } = sample
    const createTime = calendar.time(ago * 30 + 3, '09:00:00')
    const [year = 0, number = 0] = createTime.split('-').map(Number)
    // The month before the one in which the bill was made. `number` counts from 1 and `Date` from
    // 0, hence minus 2; a bill of January gives -1, which `Date` turns into December of the year
    // before.
    const billed = format(new Date(year, number - 2)).slice(0, 7)
    const month = monthName(billed)
    const title = orderType === 4 ? `${month}洗涤费账单` : '布草折旧费'
    const line = (productId: number, productName: string, price: number, sourceType: number) => ({
      productId,
      productInfo: { productName },
      createTime,
      buyCount: 1,
      price,
      sourceType,
    })
    const parties = { comId: laundry.comId, cusComId }
    // This is `false` for order type 5, which then gets a single line without a statement behind
    // it.
    const statement = orderType === 4 && recallStatement(world, parties, billed, amount)
    const order = billCustomer(world, laundry.comId, cusComId, {
      title,
      orderType,
      orderDetails: statement
        ? [
            line(statement.repId, `${month}洗涤费`, amount, OF_STATEMENT),
            line(settlement, '订房结算', 0, OF_BOOKINGS),
          ]
        : [line(0, title, amount, 0)],
    })
    if (statement) statement.orderId = order.orderId
    Object.assign(order, { interestAmount: interest, orderTime: createTime })
    // Overdue for three days.
    for (let day = 3; day > 0 && interest; day--) {
      const { orderId } = order
      const billDate = calendar.day(day)
      // Interest of 12.9 becomes three rows of 4.3, so the rows add up to what the order carries.
      world.interestLogs.add({ orderId, billDate, oldAmount: amount, interestAmount: interest / 3 })
    }
    if (paid) {
      // This `amount` hides the outer one, and is undefined where the sample names only a way to
      // pay.
      const [payType, amount] = paid
      const payTime = calendar.time(ago * 30, '10:24:00')
      pay(world, order, { payType, amount, nickname: payerOf(cusComId), payTime })
    }
    // A paid order keeps the `updateTime` it has after `pay`; `Object.assign` skips the `false`
    // that stands here then. `more` comes last, so its states win over those set before.
    Object.assign(order, !paid && { updateTime: createTime }, more)
  }

  const isTransferred = { orderState: 7, orderStateName: '已转接' } as const
  const isCancelled: Partial<OrderInfo> = {
    state: 2,
    stateName: '已取消',
    orderState: 5,
    orderStateName: '已取消',
  }
  const isInvoiced = { invoiceState: 5, invoiceStateName: '已开票', invoiceId: 790001 } as const

  add(payer.comId, { ago: 6, amount: 320, more: isTransferred })
  add(payer.comId, { ago: 5, amount: 7412.6, paid: ['HUIFU'], more: isInvoiced })
  add(payer.comId, { ago: 4, amount: 6980, paid: ['WEIXIN'] })
  add(payer.comId, { ago: 3, amount: 9.8, more: { ...isCancelled, note: '重复开单' } })
  add(payer.comId, { ago: 2, amount: 9120.5, paid: ['MANUAL', 5000] })
  add(payer.comId, { ago: 2, amount: 680, more: { note: '浴巾提前报废' } }, 5)
  add(payer.comId, { ago: 1, amount: 8600, interest: 12.9 })
  add(payer.comId, { ago: 0, amount: 10, more: { note: '补差' } })
  add(large.comId, { ago: 2, amount: 34110, paid: ['CCB'] })
  add(large.comId, { ago: 1, amount: 36250.8 })
  add(prepaid.comId, { ago: 1, amount: 1280, paid: ['BALANCE'] })
  add(guesthouse.comId, { ago: 1, amount: 455 })
}
