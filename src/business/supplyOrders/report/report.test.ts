/*
 * Checks that reportOf sums up instalments and groups orders by buyer, and that reportMonths spans
 * the right range. A fixed day separates late instalments from those still to come.
 */
import { expect, test } from 'vitest'
import type { FacOrderInfo } from '#business/supplyOrders'
import { reportMonths, reportOf } from '.'

const today = new Date(2026, 4, 15)

/**
 * Unless told otherwise, an instalment is unpaid and nothing has come in for it.
 */
const plan = (
  planNo: number,
  planDate: string,
  payState = 0,
  realAmount = 0,
  planAmount = 100.1,
) => ({
  ...{ planNo, planDate, payState, realAmount, planAmount },
})
const order = (id: number, cusComId: number, ...facOrderPayPlanList: object[]) =>
  ({ id, cusComId, cusComName: `买方${cusComId}`, facOrderPayPlanList }) as unknown as FacOrderInfo

test('each instalment stands in its own month, and what is paid and what is to come make up the order', () => {
  const plans = [
    plan(0, '2025-12-20', 2, 100.1),
    plan(1, '2026-01-21 00:00:00', 1, 40.05),
    plan(2, '2026-05-14'),
    plan(3, '2026-07-21'),
  ]
  const [group] = reportOf([order(1, 7, ...plans)], today)
  const [row] = group!.rows
  // Paid is 100.10 + 40.05; open is the remaining 60.05 plus two unpaid instalments of 100.10. The
  // second plan gives the monthly amount and the pay day.
  expect(row).toMatchObject({
    first: 100.1,
    monthly: 100.1,
    payDay: '21',
    paid: 140.15,
    open: 260.25,
  })
  // Part payment is enough for January to look paid. July is after the fixed day, so it has no
  // look.
  expect(row!.months).toEqual({
    '2025-12': { amount: 100.1, look: 'paid' },
    '2026-01': { amount: 100.1, look: 'paid' },
    '2026-05': { amount: 100.1, look: 'late' },
    '2026-07': { amount: 100.1, look: undefined },
  })
})

test('orders stand with their buyer, also those that nothing is to be paid of', () => {
  // Order 2 comes first because buyer 4 sorts before buyer 30 as a number.
  const groups = reportOf([order(1, 30), order(2, 4, plan(0, '2026-05-20')), order(3, 30)], today)
  expect(groups.map(({ name, rows }) => [name, rows.map((row) => row.order.id)])).toEqual([
    ['买方4', [2]],
    ['买方30', [1, 3]],
  ])
  expect(groups[0]!.rows[0]).toMatchObject({ first: 100.1, monthly: 0, payDay: '' })
  // An empty plan list gives sums of 0, but leaves the first payment undefined.
  expect(groups[1]!.rows[0]).toMatchObject({ first: undefined, paid: 0, open: 0, months: {} })
})

test('the months run from January to three years from now', () => {
  const months = reportMonths(new Date(2026, 11, 31))
  // Index 47 is the last month: December plus 36 months.
  expect([months.length, months[0], months[47]]).toEqual([48, '2026-01', '2029-12'])
})
