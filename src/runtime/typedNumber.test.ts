import { expect, test } from 'vitest'
import { numberText } from './typedNumber'

test.each([
  // What was typed, what a checked field makes of it, and what those do that nobody checks: for a count, for a price.
  ['12.50', '12.50', '12.50', '12.50'],
  ['１２。５', '12.5', '12.5', '12.5'],
  ['12,5', '12,5', '125', '12.5'],
  ['1,234,567.50', '1234567.50', '1234567.50', '1234567.50'],
  ['-3', '-3', '3', '3'],
  ['.', '.', '0.', '0.'],
  ['1.2.3', '1.2.3', '1.23', '1.23'],
  ['¥8元', '¥8元', '8', '8'],
])('%s typed into a number field', (typed, checked, count, price) => {
  expect(numberText(typed)).toBe(checked)
  expect(numberText(typed, 'count')).toBe(count)
  expect(numberText(typed, 'amount')).toBe(price)
})
