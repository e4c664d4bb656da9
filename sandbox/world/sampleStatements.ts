// Statements that stand at the start: those behind the bills of earlier months, and last month's of a few customers.
import type { StatementLine } from '#business/statements'
import { inMilliseconds, monthName } from './calendar'
import { amountOf, billOf, makeStatements, partsOf, send } from './makeStatements'
import { cents } from './money'
import { monthlyBills, snapshotOf, sumOfBills } from './monthlyBills'
import { pay } from './paying'
import { termsOf } from './people'
import type { Statement } from './statements'
import type { World } from './world'

/**
 * Works out past statements in two ways. For months without work orders, `recallStatement` goes
 * backwards from an amount to pieces and days; for last month, `makeStatements` does the work, and
 * the results are sent, billed and partly paid. After that come a message to one hotel and three
 * monthly checks, which sum up the bills as they stand by then.
 */
const lastDay = (month: string) =>
  new Date(Number(month.slice(0, 4)), Number(month.slice(5)), 0).getDate()

/**
 * For `2024-02` this ends on the 29th: `Date` counts months from 0, so 2 means March, and day 0 of
 * March is the last day of February.
 */
export const wholeMonth = (month: string) => ({
  startDate: `${month}-01`,
  endDate: `${month}-${lastDay(month)}`,
})

/** For a month whose work orders are no longer kept: so many pieces of each kind that they come to the amount. */
export function recallStatement(
  world: World,
  parties: { comId: number; cusComId: number },
  month: string,
  amount: number,
): Statement {
  const { comName } = world.companies.get(parties.comId)!
  const { comName: cusComName } = world.companies.get(parties.cusComId)!
  const { startDate, endDate } = wholeMonth(month)
  const createTime = `${endDate} 18:20:00`
  // The batch is added first, because the statement carries its `reportId`.
  const { reportId } = world.batches.add({
    comId: parties.comId,
    cusComName,
    createTime,
    nickname: '何静',
    startDate: `${startDate} 00:00:00`,
    endDate: `${endDate} 23:59:59`,
  })
  const workOrderBillType = termsOf(world, parties)!.billWorkOrderType
  const lines = linesFor(world, parties.cusComId, month, amount)
  // Whole pieces seldom meet the amount exactly. The sum of the lines is kept as `totalAmount`
  // beside the `realAmount` asked for, and a difference is noted as rounded off.
  const totalAmount = amountOf(lines, workOrderBillType)
  return world.statements.add({
    reportId,
    ...parties,
    comName,
    cusComName,
    cusDeptId: 0,
    workOrderBillType,
    lines,
    totalAmount,
    realAmount: amount,
    note: monthName(month),
    realAmountNote: totalAmount === amount ? '' : '抹零',
    signList: [],
    isSent: true,
    orderId: 0,
  }) as Statement
}

/**
 * The 14 odd days from 1 to 27, which exist in every month.
 */
const visits = Array.from({ length: 14 }, (_, index) => index * 2 + 1)

/**
 * Shares the amount evenly over up to six priced products, rounding pieces down, and lets the
 * cheapest make up the rest, rounded up. For 100 at prices 1.5, 3 and 4: 11 pieces make 33, 8 make
 * 32, and the remaining 35 takes 24 pieces or 36. The sum of 101 is over by less than the lowest
 * price.
 */
function linesFor(world: World, cusComId: number, month: string, amount: number): StatementLine[] {
  const [cheapest, ...others] = world.products
    .where((each) => each.cusComId === cusComId && each.washingPrice > 0)
    .slice(0, 6)
    .sort((a, b) => a.washingPrice - b.washingPrice)
  if (!cheapest) return []
  let rest = amount
  const line = ({ productName, washingPrice }: typeof cheapest, pieces: number): StatementLine => {
    // The first visit takes what doesn't divide: 24 pieces give 1 a visit and 11 on the first.
    // With fewer than 14 pieces they fall on the first day, and the empty days are filtered out.
    const each = Math.floor(pieces / visits.length)
    const days = visits.map((day, index) => ({
      orderDate: `${month}-${String(day).padStart(2, '0')}`,
      cnt: index ? each : pieces - each * (visits.length - 1),
      backCnt: 0,
    }))
    rest = cents(rest - pieces * washingPrice)
    return {
      productName,
      productPrice: washingPrice,
      sourceType: 1,
      statisticsContent: JSON.stringify(days.filter(({ cnt }) => cnt)),
    }
  }
  // The order matters: each call of `line` lowers `rest`, and the cheapest needs what is left
  // after the others.
  return [
    ...others.map((product) =>
      line(product, Math.floor(amount / product.washingPrice / (others.length + 1))),
    ),
    line(cheapest, Math.ceil(rest / cheapest.washingPrice)),
  ]
}

export function makeSampleStatements(world: World): void {
  const { calendar, cast, companies } = world
  const { comId } = cast.laundry
  const lastMonth = calendar.month(1)
  const today = Number(calendar.day().slice(8))
  // Counts back to the first of this month: on the 17th, 16 days ago.
  const made = calendar.time(today - 1, '09:10:00')
  for (const [name, isPaid] of [
    ['安吉云溪民宿', true],
    ['北高峰精品酒店', true],
    ['东篱公寓', false],
  ] as const) {
    const { comId: cusComId } = companies.find(({ comName }) => comName === name)!
    const terms = termsOf(world, { comId, cusComId })!
    const { reportId } = makeStatements(world, [terms], wholeMonth(lastMonth), '何静')
    world.batches.get(reportId)!.createTime = made
    const statements = world.statements
      .where((each) => each.reportId === reportId)
      .flatMap((each) => partsOf(world, each))
    send(world, statements)
    // Bills are looked up after sending; a statement without one adds nothing to the loop.
    for (const order of statements.flatMap((each) => billOf(world, each) ?? [])) {
      Object.assign(order, { orderTime: made, updateTime: made })
      if (isPaid) pay(world, order, { payType: 'WEIXIN', nickname: name, payTime: made })
    }
  }
  tellHotel(world)
  for (const ago of [3, 2, 1]) {
    const month = calendar.month(ago)
    const bills = monthlyBills(world, comId, month)
    const { order_amount, interest_amount, real_pay_amount } = sumOfBills(world, comId, bills)
    // The check of last month has no signer yet, which leaves it in state 1 with an empty
    // `receiveTime`.
    const signer = ago > 1 ? '何静' : ''
    const time = calendar.time(ago * 30 - 6, '10:12:00')
    world.billChecks.add({
      comId,
      comName: cast.laundry.comName,
      billNo: `DZ${month.replace('-', '')}`,
      billType: 1,
      billMonth: `${month}-01`,
      customerQty: bills.length,
      totalAmount: order_amount,
      interestAmount: interest_amount,
      payedAmount: real_pay_amount,
      billState: signer ? 2 : 1,
      receiveUser: signer,
      receiveUserName: signer,
      receiveTime: signer && time,
      signContent: '',
      createTime: time,
      billData: JSON.stringify(snapshotOf(bills), inMilliseconds),
    })
  }
}

/** Hotels hear of a statement that they have to sign. */
function tellHotel({ people, statements, messages, calendar }: World): void {
  const owner = people.find(({ loginName }) => loginName === '13800002001')!
  const isDue = (each: Statement) =>
    each.cusComId === owner.comId && each.isSent && !each.signList.length
  // Of the statements still to be signed, the last in the table is announced. With none there is
  // no message.
  const due = statements.where((each) => 'lines' in each && isDue(each)).pop()
  if (!due) return
  messages.add({
    messageId: 9561,
    comId: owner.comId,
    staffId: owner.staffId,
    businessId: due.repId,
    messageType: 4,
    messageState: 0,
    createTime: calendar.time(1, '09:12:00'),
    businessUrl: `/html/report/report/showReportCustomerDetail.html?repId=${due.repId}`,
    content: `${due.comName}发来账单，等待您签字`,
  })
}
