/*
 * Checks how a purchase splits into its parts, what is left of an instalment, and when one can be
 * paid. Nothing is mocked: the real functions run on partial records cast to the full types.
 */
import { expect, test } from 'vitest'
import { amountDue, amountOpen, amountsOf, type FacOrderInfo, type FacOrderPayPlan, isDue } from '.'

test.each([
  [
    'with chips',
    { useChip: 1, totalQty: 10 },
    { firstAmount: 400.1, chipAmount: 13, productAmount: 987.1 },
  ],
  [
    'without chips',
    { useChip: 0, totalQty: 10 },
    { firstAmount: 400.1, chipAmount: 0, productAmount: 1000.1 },
  ],
  [
    'as texts',
    { useChip: '1', totalQty: '3' },
    { firstAmount: 400.1, chipAmount: 3.9, productAmount: 996.2 },
  ],
])('a purchase %s adds up', (_, order, amounts) => {
  // The first payment is 1000.1 - 600 = 400.1. Ten chips cost 13, which leaves 987.1 for the
  // linen.
  const given = { totalAmount: 1000.1, creditAmount: 600, ...order } as FacOrderInfo
  expect(amountsOf(given)).toEqual(amounts)
})

test('what is open of an instalment has its penalty in it, and none of what was paid', () => {
  const plan = { planAmount: 310.5, overdueInterest: 1.4, realAmount: 100 }
  expect([amountDue(plan), amountOpen(plan)]).toEqual([311.9, 211.9])
  // No payment yet counts as 0, so the whole 311.9 stays open.
  expect(amountOpen({ ...plan, realAmount: undefined as unknown as number })).toBe(311.9)
})

test.each([
  ['the first one, whenever it is due', 0, 0, '2027-03-01', true],
  ['its month has come', 2, 0, '2026-05-31', true],
  ['its month is still to come', 2, 0, '2026-06-01', false],
  ['it is the next one', 1, 0, '2026-09-01', true],
  ['it was paid in part', 2, 1, '2026-09-01', true],
  ['it is paid', 2, 2, '2026-04-01', false],
])('an instalment can be paid: %s', (_, planNo, payState, planDate, expected) => {
  const plans = [0, 1, 2].map((each) => ({ planNo: each, planAmount: 1, payState: 0 }))
  // Changed in place, as `isDue` recognises the first instalment by identity, not by its number.
  Object.assign(plans[planNo]!, { payState, planDate })
  const order = { repayMonthCount: 1, facOrderPayPlanList: plans } as unknown as FacOrderInfo
  // Months count from 0, so today is 15 May 2026. A plan for 31 May passes because only year and
  // month are compared.
  expect(isDue(plans[planNo] as FacOrderPayPlan, order, new Date(2026, 4, 15))).toBe(expected)
})
