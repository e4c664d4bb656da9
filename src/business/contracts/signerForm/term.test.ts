/*
 * Checks that a term ends on the same day three years later, or on February's last.
 */
import { expect, test } from 'vitest'
import { threeYears } from './term'

test.each([
  ['2026-12-31', '2029-12-31'],
  ['2028-02-29', '2031-02-28'],
])('a rental from %s on ends on %s', (startDate, endDate) => {
  // Without an offset the time is local, like the dates `threeYears` reads.
  expect(threeYears(new Date(`${startDate}T12:00`))).toEqual({ startDate, endDate })
})
