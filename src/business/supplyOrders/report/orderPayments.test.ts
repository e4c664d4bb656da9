/*
 * Checks how byBuyer sums up the instalments of an order and groups orders by buyer, and how many
 * columns paymentReport builds. The fixtures carry only the fields these checks need, and a fixed
 * day decides what is late.
 */
import { expect, test } from 'vitest'
import type { FacOrderInfo } from '#business/supplyOrders'
import { paymentReport } from '.'
import { byBuyer } from './orderPayments'

/**
 * Months count from zero, so this is 15 May 2026.
 */
const today = new Date(2026, 4, 15)

const plan = (planNo: number, planDate: string, payState = 0, realAmount = 0) => ({
  planNo,
  planDate,
  payState,
  realAmount,
  planAmount: 100.1,
})
const order = (id: number, cusComId: number, ...facOrderPayPlanList: object[]) =>
  ({ id, cusComId, facOrderPayPlanList }) as unknown as FacOrderInfo

test('each instalment stands in its own month, and what is paid and what is to come make up the order', () => {
  const plans = [
    plan(0, '2025-12-20', 2, 100.1),
    plan(1, '2026-01-21 00:00:00', 1, 40.05),
    plan(2, '2026-05-14'),
    plan(3, '2026-07-01', 2, 100.1),
    plan(4, '2026-07-21'),
  ]
  const [buyer] = byBuyer([order(1, 7, ...plans)], today)
  const [row] = buyer!.rows
  expect(row).toMatchObject({ first: 100.1, monthly: 100.1, payDay: '21' })
  // Paid is 100.10 + 40.05 + 100.10; open is the 60.05 missing from the partly paid instalment
  // plus two unpaid ones of 100.10.
  expect([row!.paid, row!.open]).toEqual([240.25, 260.25])
  // July holds a paid and an open instalment: their amounts add up, and open outranks paid.
  expect(row!.months).toEqual({
    '2025-12': { amount: 100.1, look: 'paid' },
    '2026-01': { amount: 100.1, look: 'paid' },
    '2026-05': { amount: 100.1, look: 'late' },
    '2026-07': { amount: 200.2, look: 'open' },
  })
})

test('orders stand with their buyer, also those that nothing is to be paid of', () => {
  // Buyers sort as numbers, so 4 comes before 30, while orders 1 and 3 keep their given sequence.
  const buyers = byBuyer([order(1, 30), order(2, 4, plan(0, '2026-05-20')), order(3, 30)], today)
  expect(buyers.map(({ rows }) => rows.map((row) => row.order.id))).toEqual([[2], [1, 3]])
  expect(buyers[0]!.rows[0]).toMatchObject({ first: 100.1, monthly: 0, payDay: '' })
  expect(buyers[1]!.rows[0]).toMatchObject({ first: undefined, paid: 0, open: 0, months: {} })
})

test('the months run from January to three years from now', () => {
  const { columns } = paymentReport([], new Date(2026, 11, 31))
  // Ten fixed columns, then January 2026 to December 2029.
  expect(columns).toHaveLength(10 + 48)
})
