// What customers have paid in advance. It rises by recharges, and falls when a work order's fee is approved.
import type { CusRef } from '#business/companies'
import type {
  FinBalanceUseRecord,
  FinCustomerRechargeRecord,
  FinOrderInterestLog,
} from '#business/payments'
import { type Calendar, now } from './calendar'
import { isDue } from './fees'
import { cents } from './money'
import type { WorkOrder } from './newWorkOrder'
import { type People, termsOf } from './people'
import { Table } from './table'
import type { Work } from './work'

export interface Balances {
  recharges: Table<FinCustomerRechargeRecord, 'id'>
  /**
   * `orderId` is the key of the record itself; the work order that it pays for is in
   * `workOrderId`.
   */
  balanceUses: Table<FinBalanceUseRecord, 'orderId'>
  interestLogs: Table<FinOrderInterestLog, 'id'>
}

type Known = People & Work & Balances

type Parties = Pick<CusRef, 'comId' | 'cusComId'>

/**
 * Both companies must exist, as their names are copied into the record.
 */
const namesOf = ({ companies }: Pick<People, 'companies'>, { comId, cusComId }: Parties) => ({
  comId,
  comName: companies.get(comId)!.comName,
  cusComId,
  cusComName: companies.get(cusComId)!.comName,
})

/** What an order costs a customer who pays in advance for each one; nothing before it is approved. */
function feeOf(work: Work, terms: CusRef, order: WorkOrder): number {
  // An order without a submission counts as not approved, just like one whose `checkState` is
  // anything but 1.
  const isApproved = work.submits.find(({ orderId }) => orderId === order.orderId)?.checkState === 1
  const isCharged = terms.customerType === 2 && terms.deductionPayType === 0
  return isApproved && isCharged && isDue(work, terms, order) ? order.washingAmount : 0
}

export function recharge(
  world: Known,
  terms: CusRef,
  given: Pick<FinCustomerRechargeRecord, 'rechargeAmount' | 'rechargeType' | 'note'>,
): FinCustomerRechargeRecord {
  // Read before the balance changes, because the record tells what was there before. `terms` is
  // changed in place, so the customer's entry and the new record must stay together.
  const beforeBalance = terms.balanceAmount
  terms.balanceAmount = cents(beforeBalance + given.rechargeAmount)
  return world.recharges.add({
    ...namesOf(world, terms),
    ...given,
    beforeBalance,
    payState: 1,
    createTime: now(),
    state: 1,
  })
}

/** Pays something else than washing from it. */
export function takeFromBalance(
  world: Known,
  parties: Parties,
  useAmount: number,
  note: string,
): void {
  const terms = termsOf(world, parties)!
  terms.balanceAmount = cents(terms.balanceAmount - useAmount)
  // The 0 stands for no work order, which keeps this use out of the sums that `charge` forms for
  // an order.
  world.balanceUses.add({
    ...namesOf(world, terms),
    workOrderId: 0,
    useAmount,
    afterBalance: terms.balanceAmount,
    createTime: now(),
    note,
  })
}

/** Brings what was taken for an order in line with what it costs now, also when it has become another customer's. */
export function charge(world: Known, order: WorkOrder): void {
  const uses = world.balanceUses.where(({ workOrderId }) => workOrderId === order.orderId)
  // Customers who paid for the order earlier are visited along with the present one. If an order
  // of 120 moves from one prepaying customer to another, the first has a fee of 0 and gets 120
  // back, and the second pays 120.
  for (const cusComId of new Set([...uses.map((use) => use.cusComId), order.cusComId])) {
    const terms = termsOf(world, { comId: order.comId, cusComId })
    if (!terms) continue
    const before = uses.filter((use) => use.cusComId === cusComId)
    const taken = before.reduce((sum, { useAmount }) => sum + useAmount, 0)
    const fee = cusComId === order.cusComId ? feeOf(world, terms, order) : 0
    // Comes before the check for a difference, so the state is set even when no money moves.
    // Orders with `needPay` keep the state they have.
    if (cusComId === order.cusComId && !order.needPay) order.payState = fee ? 1 : 0
    // Only the difference is booked: with 100 taken and a fee of 90 now, -10 goes into the record
    // and the balance rises by 10. A second call finds 0 and books nothing.
    const useAmount = cents(fee - taken)
    if (!useAmount) continue
    terms.balanceAmount = cents(terms.balanceAmount - useAmount)
    world.balanceUses.add({
      ...namesOf(world, terms),
      workOrderId: order.orderId,
      useAmount,
      afterBalance: terms.balanceAmount,
      createTime: now(),
      note: before.length ? '手工修正洗涤费' : '',
    })
  }
}

/** How today's balances came about: one recharge, and the orders since. */
export function makeBalances(people: People, work: Work, calendar: Calendar): Balances {
  const recharges: Balances['recharges'] = new Table('id', 730001)
  const balanceUses: Balances['balanceUses'] = new Table('orderId', 740001)
  // Customers with a balance who aren't of type 2 come in too; `feeOf` gives 0 for their orders,
  // so they get a recharge and no uses.
  for (const terms of people.cusRefs.where(
    ({ customerType, balanceAmount }) => customerType === 2 || balanceAmount > 0,
  )) {
    const names = namesOf(people, terms)
    const charged = work.workOrders
      .where(({ comId, cusComId }) => comId === terms.comId && cusComId === terms.cusComId)
      .map((order) => ({
        workOrderId: order.orderId,
        useAmount: feeOf(work, terms, order),
        createTime: work.submits.find(({ orderId }) => orderId === order.orderId)?.checkTime ?? '',
      }))
      .filter(({ useAmount }) => useAmount > 0)
      .sort((a, b) => a.createTime.localeCompare(b.createTime))
    // Reckons backwards from today's balance. With 250 left and fees of 80 and 45.5 it starts at
    // 375.5: the recharge is 300, on top of 75.5 that was there before.
    let balance = cents(charged.reduce((sum, each) => sum + each.useAmount, terms.balanceAmount))
    const rechargeAmount = Math.floor(balance / 100) * 100
    recharges.add({
      ...names,
      rechargeAmount,
      beforeBalance: cents(balance - rechargeAmount),
      rechargeType: 0,
      payState: 1,
      createTime: calendar.time(40, '11:25:00'),
      note: '',
      state: 1,
    })
    // Oldest first, so that each `afterBalance` follows from the one before: 375.5 becomes 295.5,
    // then 250, which is today's balance again. `terms` itself isn't touched.
    for (const use of charged) {
      balance = cents(balance - use.useAmount)
      balanceUses.add({ ...names, ...use, afterBalance: balance, note: '' })
      // `charge` would set the same state for an order with a fee, unless it has `needPay`.
      work.workOrders.get(use.workOrderId)!.payState = 1
    }
  }
  return { recharges, balanceUses, interestLogs: new Table('id', 750001) }
}
