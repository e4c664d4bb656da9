/*
 * Checks month lists and day counts where the order of dates or the calendar matters.
 */
import { expect, test } from 'vitest'
import { dateDiff, getMonthBetween } from './periods'

// 31 May to 1 May still gives May, as counting starts from the month's first day.
test.each([
  ['2023-11-20', '2024-02-01', ['2023-11', '2023-12', '2024-01', '2024-02']],
  ['2024-05-31', '2024-05-01', ['2024-05']],
  ['2024-05-01 00:00:00', '2024-04-30', []],
  ['2024-05-01', 'never', []],
])('months from %s to %s', (start, end, months) => {
  expect(getMonthBetween(start, end)).toEqual(months)
})

test('days between two days count the same in both directions', () => {
  // The leap day makes it two.
  expect(dateDiff('2024-02-28', '2024-03-01')).toBe(2)
  expect(dateDiff('2024-03-01', '2024-02-28')).toBe(2)
})
