/*
 * Puts purchasePrice through credit limits, interest, chips and due dates. Each table row
 * overrides the shared terms only where its case needs it. Expected amounts are in whole currency
 * units, while the calculation itself runs in whole cents, which is why exact comparison works.
 */
import { expect, test } from 'vitest'
import { addAmounts } from '#runtime'
import { purchasePrice } from '.'

const terms = { useChip: false, creditBalance: 1e6, creditUseRate: 100 }

// In the first row credit could pay 1500, but only 1000 is left; 10 % interest makes that 1100,
// and eleven instalments of 91.67 leave 91.63. In the third, 0.20 grows to 26 cents: 26
// instalments of one cent, then ten of 0.
test.each([
  // Credit for less than the share that may be paid with it; the last instalment is smaller.
  [3000, 12, { creditUseRate: 50, creditBalance: 1000 }, 2000, 1100, 3100, 91.67, 91.63],
  [3600, 36, {}, 0, 4654.44, 4654.44, 129.29, 129.29],
  // Nobody gets money back where hardly any credit is left.
  [100, 36, { creditBalance: 0.2 }, 99.8, 0.26, 100.06, 0.01, 0],
  [100, 0, {}, 100, 0, 100, undefined, undefined],
] as const)(
  '%s in %s instalments',
  (price, monthCount, more, first, credit, total, usual, last) => {
    const sum = purchasePrice([{ price, qty: '1' }], { ...terms, ...more, monthCount })
    const amounts = sum.instalments.map(({ planAmount }) => planAmount)
    expect([sum.firstAmount, sum.creditAmount, sum.totalAmount]).toEqual([first, credit, total])
    // Without instalments the list is empty, so both lookups give undefined.
    expect([amounts[0], amounts[amounts.length - 1]]).toEqual([usual, last])
    expect(addAmounts([sum.firstAmount, ...amounts])).toBe(total)
  },
)

test('chips cost extra, and what is no whole number of pieces counts nothing', () => {
  const lines = [
    { price: 12.35, qty: '10' },
    { price: 5, qty: '1.5' },
  ]
  // The line with 1.5 pieces counts as 0, leaving 10 × 12.35 plus 10 × 1.30.
  const price = purchasePrice(lines, { ...terms, useChip: true, monthCount: 0 })
  expect(price).toMatchObject({ totalQty: 10, chipAmount: 13, productAmount: 123.5 })
  expect([price.totalAmount, price.unitPrice(12.35)]).toEqual([136.5, 13.65])
})

test.each([
  ['2023-12-30', '2024-01-31 2024-02-29 2024-03-31 2024-04-30 2024-05-31 2024-06-30'],
  ['2023-01-31', '2023-02-28 2023-03-31 2023-04-30 2023-05-31 2023-06-30 2023-07-31'],
  ['2023-10-05', '2023-11-06 2023-12-06 2024-01-06 2024-02-06 2024-03-06 2024-04-06'],
])('after an order of %s payments are due on %s', (today, days) => {
  // A date without a time would be read as UTC and could fall on the day before locally.
  const date = new Date(`${today}T12:00:00`)
  const { instalments } = purchasePrice([{ price: 60, qty: 1 }], { ...terms, monthCount: 6 }, date)
  expect(instalments.map(({ planDate }) => planDate).join(' ')).toBe(days)
})
