/*
 * Pins down the edge cases of the value helpers, mostly as tables of inputs and expected results.
 * The cases don't depend on each other. Only `remove` changes the list it is given, so its test
 * builds a new one for each row.
 */
import { expect, test } from 'vitest'
import {
  distinct,
  empty,
  format,
  hashCode,
  isJson,
  plainText,
  remove,
  toFixed,
  toNumber,
  withCommas,
} from './values'

// The sign is put back after rounding, so -2.5 becomes floor(2.5 + 0.5) = 3 and then "-3". In
// floating point 1.005 * 100 falls just below 100.5, hence 1.00.
test.each([
  [1.5, 2, '1.50'],
  [-1.5, 2, '-1.50'],
  [12, 2, '12.00'],
  [2.5, 0, '3'],
  [-2.5, 0, '-3'],
  [0.125, 2, '0.13'],
  [2.345, 2, '2.35'],
  [1.005, 2, '1.00'],
  [99.995, 2, '100.00'],
  [-0.001, 2, '-0.00'],
  [1234567.891, 3, '1234567.891'],
])('toFixed(%s, %s) is %s', (value, decimals, text) => {
  expect(toFixed(value, decimals)).toBe(text)
})

test.each([
  ['yyyy-MM-dd HH:mm:ss', '2024-03-05 09:05:07'],
  ['Y-M-d', '2024-3-5'],
  ['yy年MM月', '24年03月'],
  ['M月d日 H:m:ss', '3月5日 9:5:07'],
  ['MM-dd_', '03-05_'],
  ['hh q S', 'hh 1 40'],
])('format by %s', (pattern, text) => {
  expect(format(new Date(2024, 2, 5, 9, 5, 7, 40), pattern)).toBe(text)
})

test('only what is absent takes the default', () => {
  expect([0, false, ''].map((value) => empty(value, 9))).toEqual([0, false, ''])
  expect([null, undefined, Number.NaN].map((value) => empty(value, 9))).toEqual([9, 9, 9])
  // `Number(null)` is 0, not NaN, so null comes back itself, and "7" stays text.
  expect(['abc', '7', undefined, null].map(toNumber)).toEqual([0, '7', 0, null])
})

test('lists, dates and things with a length are no records', () => {
  expect([{}, { a: 1 }, [], new Date(), null, 'a', { length: 2 }].map(isJson)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
    false,
  ])
})

test('distinct keeps records apart, and a number apart from its digits', () => {
  const [a, b] = [{ id: 1 }, { id: 1 }]
  expect(distinct([1, '1', 1, a, b, a])).toEqual([1, '1', a, b])
})

// -9 in a list of four becomes index -5; the count to delete is then negative, and nothing goes.
test.each([
  [[1, 2], ['a', 'd'], 2],
  [[-1], ['a', 'b', 'c'], 3],
  [[-2, -1], ['a', 'b'], 2],
  [[-9], ['a', 'b', 'c', 'd'], 4],
] as [[number, number?], string[], number][])('remove %j', (range, rest, length) => {
  const list = ['a', 'b', 'c', 'd']
  expect(remove(list, ...range)).toBe(length)
  expect(list).toEqual(rest)
})

test('window ids are signed 32-bit numbers', () => {
  // For "ab" that is 31 * 97 + 98 = 3105.
  expect(['', 'a', 'ab', 'zzzzzzz'].map(hashCode)).toEqual([0, 97, 3105, 215481018])
})

// "<T1时" and "< 5" form no complete tag, so they are escaped before parsing, while `<br/>` still
// becomes a line break.
test.each([
  ['<p>第一行</p><p>A &amp; <b style="color:red">B</b></p>', '第一行\nA & B'],
  ['水温<T1时停机，<br/>水位 < 5 也停机', '水温<T1时停机，\n水位 < 5 也停机'],
])('of %o only the text counts, and all of it', (markup, text) => {
  expect(plainText(markup)).toBe(text)
})

test('a list is separated by any comma', () => {
  expect(withCommas(' 101，102、 103 ,104\n')).toBe('101,102,103,104')
})
