/*
 * Runs `otherDate` over a table of chosen date, side (0 start, 1 end), other date and period rule,
 * and compares what it answers.
 */
import { expect, test } from 'vitest'
import { otherDate } from './period'

// A start in 2999 lies after today, so it is its own end; for a past one the answer would change
// with the clock.
test.each([
  // A start beyond the end takes it along, whatever the period is for.
  ['2025-12-01', 0, '2025-11-30', false, '2025-12-31'],
  ['2028-02-05', 0, '2025-11-30', true, '2028-02-29'],
  ['2025-10-01', 0, '2025-11-30', false, '2025-11-30'],
  ['2025-10-01', 0, '', false, ''],
  ['2025-10-01', 0, '', 'month', '2025-10-31'],
  ['2025-10-20', 1, '', 'month', '2025-10-01'],
  ['2025-10-01', 0, '2025-11-30', 'month', '2025-10-31'],
  ['2025-10-05', 0, '2025-10-20', 'month', '2025-10-20'],
  ['2999-01-01', 0, '', true, '2999-01-01'],
  ['', 0, '2025-11-30', true, ''],
  ['', 0, '2025-11-30', false, '2025-11-30'],
] as const)(
  '%s as date %i beside "%s" (whole: %s) makes it "%s"',
  (date, index, other, isWhole, expected) => {
    expect(otherDate(date, index, other, isWhole)).toBe(expected)
  },
)
