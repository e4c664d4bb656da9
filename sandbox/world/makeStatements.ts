// Statements of washing companies: what the work orders of a period come to, sent to the customer as one bill.
import type { OrderInfo } from '#business/payments'
import type { RepInfo, ReportInfo, StatementDay, StatementLine } from '#business/statements'
import { billCustomer, cancel } from './billing'
import { monthName, now } from './calendar'
import { feeOrders, isRewash, type Period } from './fees'
import { cents } from './money'
import type { WorkOrder } from './newWorkOrder'
import type { Terms } from './people'
import type { Cover, Own, Statement } from './statements'
import { groupBy } from './table'
import type { World } from './world'

/**
 * Marks the lines of a bill whose `productId` is the `repId` of a statement.
 */
export const OF_STATEMENT = 4

/**
 * Lets callers treat a cover and a single statement alike: a cover gives its parts, a statement
 * gives itself. Parts that have been removed since drop out, so the list can be empty for a cover.
 */
export const partsOf = (world: World, statement: Statement | Cover): Statement[] =>
  'parts' in statement
    ? statement.parts.flatMap((repId) => (world.statements.get(repId) as Statement) ?? [])
    : [statement]

/** The bill that it was sent with; a laundry can cancel it where it lists all its bills, too. */
export function billOf(world: World, { orderId }: Statement): OrderInfo | undefined {
  // A bill in state 5 is cancelled and counts as no bill at all, which makes its statements unsent
  // again without touching them.
  const order = world.payables.get(orderId)
  return order?.orderState === 5 ? undefined : order
}

/**
 * The flag alone isn't enough. With `orderId` 0 nothing was owed and the flag decides; otherwise
 * the bill must still stand.
 */
const isSent = (world: World, statement: Statement) =>
  statement.isSent && (!statement.orderId || !!billOf(world, statement))

/**
 * 1 when all parts are paid, 2 when some part has a state other than 0, else 0. So [1, undefined]
 * gives 2, and an empty list gives 0 because `every` alone would be true for it.
 */
const payStateOf = (states: (number | undefined)[]): RepInfo['payState'] =>
  states.length && states.every((state) => state === 1) ? 1 : states.some(Boolean) ? 2 : 0

/** As the client gets it. What a customer owes is what its departments owe. */
export function tellStatement(world: World, statement: Statement | Cover): RepInfo {
  const parts = partsOf(world, statement)
  const sum = (of: (part: Statement) => number) =>
    cents(parts.reduce((total, part) => total + of(part), 0))
  // Takes out the fields that the client doesn't get; the amounts and states are then worked out
  // from the parts, since a cover holds none of its own.
  const { lines, signList, isSent: _, orderId, parts: __, ...own } = statement as Statement & Cover
  return {
    ...own,
    totalAmount: sum((part) => part.totalAmount),
    realAmount: sum((part) => part.realAmount),
    realAmountNote: [...new Set(parts.map((part) => part.realAmountNote).filter(Boolean))].join(
      '\n',
    ),
    sendState: parts.length && parts.every((part) => isSent(world, part)) ? 1 : 0,
    payState: payStateOf(parts.map((part) => billOf(world, part)?.payState)),
  }
}

/** All of them that were made together for the customer. */
export const siblingsOf = (world: World, { reportId, cusComId }: Own): Statement[] =>
  world.statements
    .where((each) => each.reportId === reportId && each.cusComId === cusComId)
    .filter((each): each is Statement => !('parts' in each))

/** The work orders that a statement counts; those that are paid one by one, or from a balance, are on none. */
const billable = (world: World, terms: Terms, period: Period) =>
  feeOrders(world, terms, period).filter(({ billType }) => billType === 1)

/** A line for each of the customer's products and for each of its prices, those counted by hand apart. */
export function linesOf(world: World, orders: WorkOrder[]): (StatementLine & { sort: number })[] {
  const counted = orders.flatMap((order) =>
    order.workOrderDetailList.map((line) => {
      // The price comes from the work order's line, not from the product, so later price changes
      // leave the statement as it was.
      return { order, line, price: line.washingPrice, byHand: order.sourceType === 0 }
    }),
  )
  // The same product at two prices gives two lines, because a line has room for one `productPrice`
  // only.
  const kinds = groupBy(
    counted,
    ({ line, price, byHand }) => `${line.productId} ${price} ${byHand}`,
  )
  return [...kinds.values()].map((entries) => {
    // A group has at least one entry, and all its entries agree on product, price and `byHand`, so
    // the first can speak for them.
    const [{ line, price, byHand }] = entries as [(typeof entries)[0]]
    const days = groupBy(entries, ({ order }) => order.orderDate.slice(0, 10))
    const pieces = (list: typeof entries, ofRewash: boolean) =>
      list
        .filter(({ order }) => isRewash(order) === ofRewash)
        .reduce((sum, each) => sum + each.line.getCount, 0)
    // Sorting compares the pairs as text; they begin with the date, and each date occurs once, so
    // the days come out in order.
    const content = [...days].sort().map(
      ([orderDate, list]): StatementDay => ({
        orderDate,
        cnt: pieces(list, false),
        backCnt: pieces(list, true),
      }),
    )
    return {
      productName: line.productName,
      sort: world.products.get(line.productId)?.sort ?? 0,
      sourceType: byHand ? 0 : 1,
      productPrice: price,
      statisticsContent: JSON.stringify(content),
    }
  })
}

type BillType = RepInfo['workOrderBillType']

/** How many pieces are charged for. */
export function chargedPieces({ statisticsContent }: StatementLine, billType: BillType): number {
  const days: StatementDay[] = JSON.parse(statisticsContent)
  // Rewashed pieces are taken off for bill type 1 only. Days without `backCnt` count it as 0.
  return days.reduce((sum, { cnt, backCnt = 0 }) => sum + cnt - (billType === 1 ? backCnt : 0), 0)
}

export function amountOf(lines: StatementLine[], billType: BillType): number {
  // Each line is rounded before adding, so that the total equals the sum of the line amounts in
  // whole cents.
  const amounts = lines.map((line) => cents(chargedPieces(line, billType) * line.productPrice))
  // A period with more returns than deliveries comes to 0: 0 - 3 pieces at 2.5 would be -7.5.
  return Math.max(cents(amounts.reduce((sum, amount) => sum + amount, 0)), 0)
}

/** Statements that stand for these customers in a period. */
export const standingFor = (world: World, customers: Terms[], { startDate, endDate }: Period) =>
  world.statements
    .where((each) => customers.some((terms) => isBetween(terms, each)))
    .filter((each) => {
      const batch = world.batches.get(each.reportId)!
      // Any overlap counts, both ends included. Dates are cut to ten characters and compared as
      // text: a batch up to 2024-05-31 stands for a period that begins on that day.
      return batch.startDate.slice(0, 10) <= endDate && batch.endDate.slice(0, 10) >= startDate
    })

const isBetween = (terms: Terms, { comId, cusComId }: Own) =>
  terms.comId === comId && terms.cusComId === cusComId

/** What a customer hasn't been billed for yet: one department's can have been sent before the others. */
function unbilled(world: World, terms: Terms, period: Period): WorkOrder[] {
  // Covers are resolved into their parts first; otherwise their own `cusDeptId` of 0 would be
  // taken for a sent statement without a department.
  const sent = standingFor(world, [terms], period)
    .flatMap((each) => partsOf(world, each))
    .filter((part) => isSent(world, part))
    .map(({ cusDeptId }) => cusDeptId)
  // A sent part with department 0 closes the period for the whole customer. Otherwise only the
  // departments already sent are left out.
  return sent.includes(0)
    ? []
    : billable(world, terms, period).filter(({ cusDeptId }) => !sent.includes(cusDeptId))
}

/** Those for whom something of the period can still be made. */
export const customersDue = (world: World, customers: Terms[], period: Period): Terms[] =>
  customers.filter((terms) => {
    const isBegun = standingFor(world, [terms], period)
      .flatMap((each) => partsOf(world, each))
      .some((part) => isSent(world, part))
    // A customer with nothing sent is due even without work orders; `makeStatement` then adds
    // nothing.
    return !isBegun || unbilled(world, terms, period).length > 0
  })

/** Makes the statements of a period. What was sent before stands; what wasn't is made anew. */
export function makeStatements(
  world: World,
  customers: Terms[],
  period: Period,
  nickname: string,
): ReportInfo {
  const due = customersDue(world, customers, period).map(
    (terms) => [terms, unbilled(world, terms, period)] as const,
  )
  for (const each of standingFor(world, customers, period)) {
    // Each part is also looked at by itself, so an unsent one goes even where its cover stays for
    // the sake of a sent one.
    if (!partsOf(world, each).some((part) => isSent(world, part))) removeStatement(world, each)
  }
  // Needs at least one customer, and all of them must belong to the same laundry, as the batch
  // takes its `comId` from the first.
  const [first] = customers as [Terms]
  // The batch has to exist before its statements, which read their month from it. It is added even
  // when nothing is due, with a total of 0.
  const batch = world.batches.add({
    comId: first.comId,
    startDate: `${period.startDate} 00:00:00`,
    endDate: `${period.endDate} 23:59:59`,
    cusComName: customers.length === 1 ? world.companies.get(first.cusComId)!.comName : '',
    createTime: now(),
    nickname,
  })
  for (const [terms, orders] of due) makeStatement(world, batch.reportId, terms, orders)
  return tellBatch(world, batch)
}

/**
 * Covers add 0, or their parts would be counted twice.
 */
export const tellBatch = (world: World, batch: Omit<ReportInfo, 'totalAmount'>): ReportInfo => ({
  ...batch,
  totalAmount: cents(
    world.statements
      .where(({ reportId }) => reportId === batch.reportId)
      .reduce((sum, each) => sum + ('parts' in each ? 0 : each.totalAmount), 0),
  ),
})

function makeStatement(world: World, reportId: number, terms: Terms, orders: WorkOrder[]) {
  const { comId, cusComId, billWorkOrderType: workOrderBillType } = terms
  const customer = world.companies.get(cusComId)!
  const { comName } = world.companies.get(comId)!
  const own = {
    reportId,
    comId,
    comName,
    cusComId,
    workOrderBillType,
    realAmountNote: '',
    note: monthName(world.batches.get(reportId)!.startDate.slice(0, 7)),
  }
  // One statement for each department that has work orders; those without a department share the
  // one with `cusDeptId` 0.
  const made = [...groupBy(orders, (order) => order.cusDeptId)].sort().map(([cusDeptId, list]) => {
    const lines = linesOf(world, list)
    const totalAmount = amountOf(lines, workOrderBillType)
    const { deptName } = world.depts.get(cusDeptId) ?? {}
    return world.statements.add({
      ...own,
      cusDeptId,
      lines,
      totalAmount,
      realAmount: totalAmount,
      cusComName: deptName ? `${customer.comName} ${deptName}` : customer.comName,
      signList: [],
      isSent: false,
      orderId: 0,
    })
  })
  // Without departments the single statement stands for itself and needs no cover. An empty list
  // of orders ends here, too.
  if (!made.some((each) => each.cusDeptId)) return
  // The ids are known only once the parts have been added, so the cover comes last.
  const parts = made.map(({ repId }) => repId)
  const cover = { ...own, cusDeptId: 0, cusComName: customer.comName, parts }
  world.statements.add(cover)
}

/** The customer gets one bill for all of them. */
export function send(world: World, statements: Statement[]): void {
  // Leaving out what is sent already makes a repeated call harmless.
  const due = statements.filter((each) => !isSent(world, each))
  // The bill goes to the first one's customer, so all the statements must be for the same one.
  const [first] = due
  if (!first) return
  const title = `${monthName(monthOf(world, first))}洗涤费账单`
  // When the amounts come to 0 there is no bill, and the statements are marked as sent with
  // `orderId` 0.
  const isOwed = due.reduce((sum, each) => sum + each.realAmount, 0) > 0
  const { orderId } = isOwed
    ? billCustomer(world, first.comId, first.cusComId, {
        title,
        orderType: 4,
        orderDetails: due.map(({ repId, realAmount: price, cusComName }) => ({
          productId: repId,
          productInfo: { productName: `${cusComName} 洗涤费` },
          createTime: now(),
          buyCount: 1,
          price,
          sourceType: OF_STATEMENT,
        })),
      })
    : { orderId: 0 }
  for (const each of due) Object.assign(each, { isSent: true, orderId })
}

/** "2024-05" */
export const monthOf = (world: World, { reportId }: Own): string =>
  world.batches.get(reportId)?.startDate.slice(0, 7) ?? ''

/** Takes them back, signatures included; what was billed with them is billed anew. Answers why it can't. */
export function takeBack(world: World, statements: Statement[]): string | undefined {
  const sent = statements.filter((each) => isSent(world, each))
  // Statements sent together share a bill; the set keeps it from being cancelled more than once.
  const bills = new Set(sent.flatMap((each) => billOf(world, each) ?? []))
  if (!sent.length) return '账单还没有发送！'
  // All refusals come before the first change, so a refused call leaves everything as it was.
  if ([...bills].some(({ payState }) => payState !== 0)) return '账单已经支付，不能取消！'
  if ([...bills].some(({ orderState }) => orderState === 7)) return '账单已经转接，不能取消！'
  // Statements on the same bills that aren't being taken back; they lose their bill as well.
  const others = world.statements
    .where(
      (each) => !('parts' in each) && [...bills].some(({ orderId }) => each.orderId === orderId),
    )
    .filter((each): each is Statement => !statements.includes(each as Statement))
  // Has to come before `send`, which skips the others as long as their bill stands.
  for (const bill of bills) cancel(bill)
  for (const each of sent) Object.assign(each, { isSent: false, orderId: 0, signList: [] })
  send(world, others)
  return undefined
}

/** Each of a customer's departments bears its part. */
export function changeAmount(
  world: World,
  statement: Statement | Cover,
  amount: number,
  note: string,
) {
  const parts = partsOf(world, statement)
  const worth = (list: Statement[]) => list.reduce((sum, each) => sum + each.totalAmount, 0)
  let rest = amount
  for (const [index, each] of parts.entries()) {
    // Shares what is left among the parts that are left, by `totalAmount`, so that rounding never
    // loses a cent. With parts worth 1 and 2 and an amount of 100, the first gets 33.33 and the
    // second the remaining 66.67. When the remaining parts are worth 0, the next one takes all the
    // rest.
    const due = worth(parts.slice(index))
    each.realAmount = cents(due ? (rest * each.totalAmount) / due : rest)
    each.realAmountNote = note
    rest -= each.realAmount
  }
}

export function removeStatement(world: World, statement: Statement | Cover) {
  // A cover takes its parts with it. The list is complete before the first removal, since parts
  // are looked up in the same table.
  for (const { repId } of [statement, ...partsOf(world, statement)]) world.statements.remove(repId)
  const isBare = (each: Statement | Cover) => 'parts' in each && !partsOf(world, each).length
  // A cover goes with the last of its parts, but stays while one of them is left.
  for (const cover of world.statements.where(isBare)) world.statements.remove(cover.repId)
}
