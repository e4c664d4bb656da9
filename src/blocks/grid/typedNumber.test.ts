/*
 * Checks that typed text is reduced to digits and one point, whatever the keyboard or stray
 * characters.
 */
import { expect, test } from 'vitest'
import { numberText } from './typedNumber'

test.each([
  ['12.50', '12.50'],
  ['１２。５', '12.5'],
  ['-3', '3'],
  ['.', '0.'],
  ['.5', '.5'],
  ['1.2.3', '1.23'],
  ['¥8元', '8'],
])('%s typed into a number field is %s', (typed, expected) => {
  expect(numberText(typed)).toBe(expected)
})
