/*
 * Runs statements through their whole life on a freshly made world: made, made again, given
 * another amount, sent, taken back, deleted and paid. The first test is one long story in which
 * each step relies on the state that the steps before it left, so its lines can't be reordered.
 * The second compares what customers are billed with the fees of their work orders, and the third
 * checks the counting of pieces on hand-written lines without a world.
 */
import { expect, test } from 'vitest'
import { makeWorld } from '.'
import { feeOf, feeOrders } from './fees'
import {
  amountOf,
  billOf,
  changeAmount,
  makeStatements,
  partsOf,
  removeStatement,
  send,
  standingFor,
  takeBack,
  tellStatement,
} from './makeStatements'
import { cents } from './money'
import { pay } from './paying'
import { type Terms, termsOf } from './people'

test('a statement comes to what its work orders do, and is billed once', () => {
  const world = makeWorld()
  const { laundry, large } = world.cast
  const terms = termsOf(world, { comId: laundry.comId, cusComId: large.comId })!
  const month = world.calendar.month(1)
  const period = { startDate: `${month}-01`, endDate: `${month}-31` }
  const make = () => makeStatements(world, [terms], period, 'Ann')
  // The first batch is still unsent, so the second call replaces it instead of adding to it.
  make()
  const { reportId, totalAmount } = make()
  // The expected total is worked out from the work orders themselves, without `feeOrders`, so that
  // a mistake there would show.
  const refused = world.submits.where((each) => each.checkState === 2).map((each) => each.orderId)
  const fees = world.workOrders
    .where((order) => order.cusComId === large.comId && order.orderDate.startsWith(month))
    .filter((order) => order.state === 1 && order.orderType === terms.billWorkOrderType)
    .filter(({ orderId }) => !refused.includes(orderId))
    .map((order) => order.washingAmount)
  // Keeps the comparison of sums from passing on a nearly empty month.
  expect(fees.length).toBeGreaterThan(10)
  expect(totalAmount).toBe(cents(fees.reduce((sum, fee) => sum + fee, 0)))

  const own = world.statements.where((each) => each.reportId === reportId)
  const cover = own.find((each) => each.cusDeptId === 0)!
  const parts = partsOf(world, cover)
  expect(parts).toHaveLength(2)
  // Each department bears its part, also of less than one of them owes.
  changeAmount(world, cover, 500, 'agreed')
  expect(tellStatement(world, cover).realAmount).toBe(500)
  expect(parts.filter(({ realAmount }) => realAmount > 0)).toHaveLength(2)
  changeAmount(world, cover, 5000, 'agreed')
  send(world, parts)
  // The second call finds nothing unsent, so there is still one bill of 5000 for both parts.
  send(world, parts)
  const bill = billOf(world, parts[0]!)!
  expect(bill).toMatchObject({ orderAmount: 5000, orderType: 4, comId: large.comId })
  expect(billOf(world, parts[1]!)).toBe(bill)
  // Both departments are sent, so the new batch has no statements.
  expect(make().totalAmount).toBe(0)

  // One department's is taken back: the other stays billed, with a bill of its own.
  takeBack(world, [parts[0]!])
  expect(bill.orderState).toBe(5)
  expect(billOf(world, parts[1]!)?.orderAmount).toBe(parts[1]!.realAmount)
  // One unsent part is enough for the cover to count as unsent; the agreed amounts outlast the
  // taking back.
  expect(tellStatement(world, cover)).toMatchObject({ sendState: 0, realAmount: 5000 })
  // The other one's linen isn't lost when its statement is deleted.
  const [{ totalAmount: worth }] = parts as [(typeof parts)[0]]
  removeStatement(world, parts[0]!)
  expect(make().totalAmount).toBe(worth)
  expect(make().totalAmount).toBe(worth)
  pay(world, billOf(world, parts[1]!)!, { payType: 'MANUAL', nickname: 'Ann' })
  expect(takeBack(world, parts)).toContain('已经支付')
})

test('every customer is billed what its work orders charged, whatever prices have become since', () => {
  const world = makeWorld()
  const { comId } = world.cast.laundry
  const customers = world.cusRefs.where((each) => each.comId === comId && each.state === 1)
  const month = world.calendar.month(1)
  const period = { startDate: `${month}-01`, endDate: `${month}-31` }
  // Work order lines carry their own price, so doubling the products' prices mustn't change a
  // statement.
  for (const product of world.products.rows) product.washingPrice *= 2
  const worth = (terms: Terms) =>
    feeOrders(world, terms, period)
      .filter(({ billType }) => billType)
      .reduce((sum, order) => sum + feeOf(world, order), 0)
  // Customers who already have statements in this month would be billed only for what is left.
  const due = customers.filter((terms) => !standingFor(world, [terms], period).length)
  const billed = due.map((terms) => makeStatements(world, [terms], period, 'Ann').totalAmount)
  expect(billed.filter(Boolean).length).toBeGreaterThan(5)
  expect(billed).toEqual(due.map((terms) => cents(worth(terms))))
})

test('what came back to be washed again is taken off deliveries only', () => {
  const days = [
    { orderDate: '2024-05-01', cnt: 10, backCnt: 2 },
    { orderDate: '2024-05-03', cnt: 5 },
  ]
  const statisticsContent = JSON.stringify(days)
  const lines = [{ productName: '', sourceType: 1, productPrice: 2.5, statisticsContent }]
  // (10 - 2 + 5) × 2.5 = 32.5 with returns taken off, and (10 + 5) × 2.5 = 37.5 without; the
  // second day has no `backCnt`, which counts as 0.
  expect([amountOf(lines, 1), amountOf(lines, 0)]).toEqual([32.5, 37.5])
})
