/*
 * Checks the date picker through the page, the way a user meets it: pickDate opens a layer,
 * buttons are pressed by their text, and the promise it returned is compared with the expected
 * answer. Covered are days, months, times, clearing, limits, the place of the first weekday and
 * leaving without a choice. Layers are shared by the whole document, so what a test leaves open is
 * closed after it.
 */
import { afterEach, beforeAll, expect, test } from 'vitest'
import { closeTop } from '#kit'
import { type DateOptions, pickDate } from './calendar'

const press = (text: string) => {
  const all = [...document.querySelectorAll<HTMLButtonElement>('.layer button')]
  // Months are named, days are plain numbers; minutes stand after hours.
  const found = all.filter((one) => one.textContent?.trim() === text)
  // The last match is taken where a text occurs more than once. A text that no button has throws
  // here and fails the test.
  found[found.length - 1]!.click()
}

beforeAll(() => {
  // The taps name buttons by Chinese texts such as 1月 and 确定, so the language has to be set before
  // a picker opens.
  document.documentElement.lang = 'zh'
})
afterEach(() => {
  // The loop needs no body: closeTop closes one layer at a time and its result says whether to go
  // on.
  while (closeTop());
})

test.each<[string, DateOptions, string[], string]>([
  ['a day of the shown month', { value: '2024-02-10' }, ['29'], '2024-02-29'],
  ['any day of the year in two taps', { value: '2025-07-08' }, ['1月', '3'], '2025-01-03'],
  ['a month', { type: 'month', value: '2025-07' }, ['11月'], '2025-11'],
  [
    'a time of a day, from seconds too',
    { type: 'datetime', value: '2025-07-08 09:07:33' },
    ['31', '确定'],
    '2025-07-31 09:07',
  ],
  ['an hour and a minute', { type: 'time', value: '09:07' }, ['23', '55', '确定'], '23:55'],
  ['no date', { value: '2025-07-08', clearable: true }, ['清除'], ''],
])('answers %s', async (_, options, taps, expected) => {
  // Not awaited yet: the promise is settled by the taps below, so waiting here would never end.
  const answer = pickDate(options)
  for (const tap of taps) press(tap)
  expect(await answer).toBe(expected)
})

test('offers only what lies between the limits', () => {
  // The lower limit carries a time, 12:00, and yet the 5th itself must still be offered.
  pickDate({ value: '2025-07-08', min: '2025-07-05 12:00', max: '2025-07-20' })
  const open = (css: string) =>
    [...document.querySelectorAll(`${css} button:not(:disabled)`)].map((one) => one.textContent)
  expect(open('.months')).toEqual(['7月'])
  expect([open('.days')[0], open('.days').pop()]).toEqual(['5', '20'])
})

test('the first of a month stands under its weekday', () => {
  pickDate({ value: '2025-06-15' })
  // 1 June 2025 was a Sunday, the last column.
  const [first, second] = [...document.querySelectorAll<HTMLElement>('.days button')]
  // Columns count from Monday as 1, so a Sunday is 7. Only the first day is placed; the second has
  // no column of its own and follows in the grid's flow.
  expect(first!.style.gridColumnStart).toBe('7')
  expect(second!.style.gridColumnStart).toBe('')
})

test('leaving answers nothing', async () => {
  const answer = pickDate({})
  closeTop()
  expect(await answer).toBeUndefined()
})
