import { expect, test } from 'vitest'
import { numberText } from './typedNumber'

test.each([
  // What was typed, what a checked field makes of it, and what one that takes nothing but digits.
  ['12.50', '12.50', '12.50'],
  ['１２。５', '12.5', '12.5'],
  ['12,5', '12,5', '12.5'],
  ['1,234,567.50', '1234567.50', '1234567.50'],
  ['-3', '-3', '3'],
  ['.', '.', '0.'],
  ['1.2.3', '1.2.3', '1.23'],
  ['¥8元', '¥8元', '8'],
])('%s typed into a number field is %s or %s', (typed, checked, digits) => {
  expect([numberText(typed), numberText(typed, true)]).toEqual([checked, digits])
})
