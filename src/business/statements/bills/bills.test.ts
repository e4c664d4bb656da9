/*
 * Checks the sums over a month's bills and the values in the bill table, calling the column
 * functions directly.
 */
import { expect, test } from 'vitest'
import { billColumns, sumBills } from './bills'

test('interest counts as paid as far as it was; a bill check takes what was charged', () => {
  const bills = [
    {
      com_name: 'paid',
      order_id: 1,
      order_amount: 0.1,
      interest_amount: 30,
      real_interest_amount: 10,
      pay_state: 1,
    },
    { com_name: 'in part', order_id: 2, order_amount: 0.2, interest_amount: 1, pay_state: 2 },
    { com_name: 'not sent' },
  ]
  // The bill without an `order_id` adds to none of these; 0.1 + 0.2 must come out as exactly 0.3,
  // and 1.2 is 0.2 + 1 of the second bill.
  const all = { customers: 12, sent: 2, paid: 1, total: 0.3, interest: 31, unpaidAmount: 1.2 }
  expect(sumBills(bills, 12, 'real_interest_amount')).toEqual({
    ...all,
    paidAmount: 10.1,
    paidInterest: 10,
  })
  // The count may come as text. Here the paid bill takes its charged interest: 0.1 + 30.
  expect(sumBills(bills, '12', 'interest_amount')).toEqual({
    ...all,
    paidAmount: 30.1,
    paidInterest: 30,
  })
})

test('amounts stand there before a bill is sent, as far as they are known', () => {
  const columns = billColumns({ last: { title: '', value: () => '' } })
  const amountsOf = (bill: object) =>
    [columns[1]!, columns[4]!].map(({ value }) => value({ com_name: '', ...bill }))
  expect(amountsOf({ order_amount: 12.5, real_pay_amount: 1 })).toEqual([12.5, 1])
  expect(amountsOf({})).toEqual(['', ''])
  // An `order_id` alone makes missing amounts 0 instead of empty.
  expect(amountsOf({ order_id: 1 })).toEqual([0, 0])
})

test('interest that was paid in full doesn’t read as paid in part, however the server adds', () => {
  const [, , interest] = billColumns({ last: { title: '', value: () => '' } })
  // In floating point 1.1 + 2.2 is a hair above 3.3, so a raw comparison would find some interest
  // unpaid.
  const bill = { com_name: '', order_id: 1, pay_state: 1, interest_amount: 1.1 + 2.2 }
  expect(interest!.value({ ...bill, real_interest_amount: 3.3 })).toBe('3.30')
})
