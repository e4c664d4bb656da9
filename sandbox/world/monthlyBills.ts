// The overview of a month: every customer of a washing company, with the bill for that month's washing.
import type { OrderInfo } from '#business/payments'
import type { BillSnapshot, CustomerBill, WashingBills } from '#business/statements'
import { monthOf, OF_STATEMENT } from './makeStatements'
import { cents } from './money'
import type { World } from './world'

/**
 * The ids stand beside the row because the row, as it is built here, names the customer only by
 * com_name; snapshotOf leaves them out.
 */
interface MonthlyBill {
  businessUnitId: number
  cusComId: number
  row: CustomerBill
}

/**
 * A customer that was billed twice has two rows; one that owes nothing yet has a row without a bill, unless its terms
 * have ended.
 */
export function monthlyBills(world: World, comId: number, month: string): MonthlyBill[] {
  const bills = world.payables.where(
    (order) => order.receiveComId === comId && order.state === 1 && isOfMonth(world, order, month),
  )
  return world.cusRefs
    .where((terms) => terms.comId === comId)
    .flatMap(({ cusComId, businessUnitId, state }) => {
      const { comName: com_name } = world.companies.get(cusComId)!
      const own = bills.filter((order) => order.comId === cusComId)
      const rows: CustomerBill[] = own.map((order) => ({ com_name, ...tellBill(order) }))
      if (!rows.length && state === 1) rows.push({ com_name })
      return rows.map((row) => ({ businessUnitId, cusComId, row }))
    })
}

/**
 * Order state 2 is what `pay` sets once an order is paid, so bills stay in the overview after
 * payment. One detail for a statement of the month is enough.
 */
const isOfMonth = (world: World, { orderDetails, orderState }: OrderInfo, month: string) =>
  (orderState === 1 || orderState === 2) &&
  orderDetails.some(({ sourceType, productId }) => {
    // productId is taken for a statement's id only under this source type, so the type is tested
    // before the lookup; a statement that isn't found counts as no match.
    const statement = sourceType === OF_STATEMENT && world.statements.get(productId)
    return statement && monthOf(world, statement) === month
  })

function tellBill(order: OrderInfo): Omit<CustomerBill, 'com_name'> {
  const { orderId, orderAmount, interestAmount, realPayAmount, payState, updateTime } = order
  // Payments cover the washing first and interest last. With 100 owed and 5 interest, 80 paid
  // gives 0, 103 gives 3 and 110 gives 5.
  const paidInterest = Math.min(Math.max(realPayAmount - orderAmount, 0), interestAmount)
  return {
    order_id: orderId,
    order_amount: orderAmount,
    interest_amount: interestAmount,
    real_interest_amount: cents(paidInterest),
    real_pay_amount: realPayAmount,
    pay_state: payState,
    update_time: updateTime,
    nickname: order.orderPayLogs[0]?.nickname ?? '',
  }
}

/**
 * cus_qty counts rows, so a customer with two bills counts twice.
 */
export const snapshotOf = (bills: MonthlyBill[]): BillSnapshot => ({
  cusDatas: bills.map(({ row }) => row),
  cus_qty: bills.length,
})

/** What the bills of a company come to. */
export function sumOfBills(world: World, comId: number, bills: MonthlyBill[]): WashingBills {
  const sent = bills.filter(({ row }) => row.order_id)
  // A partly paid order has pay_state 2 and isn't counted here, though what was paid of it goes
  // into the sums.
  const paid = sent.filter(({ row }) => row.pay_state === 1)
  // Missing fields count as 0, and rounding comes once, after adding, so that the total has two
  // decimals again.
  const sum = (list: MonthlyBill[], ...fields: (keyof CustomerBill)[]) =>
    cents(
      list
        .flatMap(({ row }) => fields.map((field) => Number(row[field]) || 0))
        .reduce((total, amount) => total + amount, 0),
    )
  const due = sum(sent, 'order_amount', 'interest_amount')
  return {
    com_id: comId,
    com_name: world.companies.get(comId)!.comName,
    cus_qty: bills.length,
    sent_qty: sent.length,
    not_send_qty: bills.length - sent.length,
    payed_qty: paid.length,
    order_amount: sum(sent, 'order_amount'),
    pay_amount: due,
    real_pay_amount: sum(sent, 'real_pay_amount'),
    not_pay_amount: cents(due - sum(sent, 'real_pay_amount')),
    interest_amount: sum(sent, 'interest_amount'),
    payed_interest_amount: sum(sent, 'real_interest_amount'),
  }
}
