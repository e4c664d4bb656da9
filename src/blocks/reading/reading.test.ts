/*
 * Drives a `Reading` through the ways a fetch can go on or break off, and checks the state, codes
 * and count it ends in. The table's rows begin with 94 of 200 pieces fetched, except the one that
 * has heard nothing. Each outcome is then rebuilt from its draft, which must give the same state,
 * codes and replacement. The remaining tests cover a restored reading that goes on, and which
 * codes are taken.
 */
import { expect, test } from 'vitest'
import { Reading } from './reading'

/**
 * The numbers stay below 2^53, so each index gives its own code of 24 characters, and
 * `chips(250).slice(200)` continues `all` without overlap.
 */
const chips = (count: number) => Array.from({ length: count }, (_, i) => `E2806894${1e15 + i}`)
const all = chips(200)

/** The reader has told of so many codes, and fetched these of them. */
const read = (reading: Reading, here: string[], of?: number) => {
  reading.begin()
  reading.hear(here, of)
}

// Columns: title, what happens, state, length of `codes`, and `here/of`. An unfinished reading has
// 0 codes though pieces are here.
test.each<[string, (reading: Reading) => void, string, number, string]>([
  ['the reader could not be reached', (reading) => reading.end(), 'empty', 0, '0/0'],
  ['it was stopped', (reading) => reading.end(true), 'unfinished', 0, '94/200'],
  ['it is complete', (reading) => reading.complete(all), 'complete', 200, '200/0'],
  [
    'it is complete, and the next one brings nothing new',
    (reading) => {
      reading.complete(all)
      reading.begin()
      // Without an argument `end` keeps the earlier outcome, so the reading stays complete.
      reading.end()
    },
    'complete',
    200,
    '200/0',
  ],
  [
    'it is complete, and the next one was stopped',
    (reading) => {
      reading.complete(all)
      read(reading, chips(238), 300)
      reading.end(true)
    },
    'unfinished',
    0,
    '238/300',
  ],
  [
    'the reader was switched off in between, and has forgotten what it had handed over',
    (reading) => {
      reading.complete(all)
      read(reading, chips(250).slice(200), 50)
      reading.complete(chips(250).slice(200))
    },
    'complete',
    250,
    '250/0',
  ],
  [
    'the reader was cleared half way, and has nothing more',
    (reading) => reading.complete([]),
    'unfinished',
    0,
    '94/200',
  ],
  [
    'the reader was cleared half way, and the rest was scanned again',
    (reading) => {
      const rest = all.slice(94)
      read(reading, rest, rest.length)
      reading.complete(rest)
    },
    'complete',
    200,
    '200/0',
  ],
  [
    'the reader was cleared half way, and brings more than was missing',
    (reading) => {
      const next = chips(350).slice(200)
      // Another array while 94 of 200 were here: 106 count as lost. The 150 new ones make 244,
      // which is 44 too many, so 106 + 44 came.
      read(reading, next, next.length)
      reading.complete(next)
      expect(reading.replaced).toEqual({ missing: 106, came: 150 })
    },
    'complete',
    244,
    '244/0',
  ],
  [
    'the reader was cleared half way through a second bag',
    (reading) => {
      reading.complete(all)
      // 200 are here before this list, so 90 more make 290. The empty list then leaves 260 of
      // them.
      read(reading, chips(260).slice(200), 90)
      reading.complete([])
    },
    'unfinished',
    0,
    '260/290',
  ],
  ['it was cleared', (reading) => reading.clear(), 'empty', 0, '0/0'],
])('where a reading stands: %s', (what, happen, state, codes, count) => {
  const reading = new Reading()
  // The title chooses the setup, so rewording it can change the case.
  if (what.includes('reached')) reading.begin()
  else read(reading, all.slice(0, 94), 200)
  expect(reading.state).toBe('reading')
  happen(reading)
  expect([reading.state, reading.codes.length]).toEqual([state, codes])
  expect(`${reading.count.here}/${reading.count.of}`).toBe(count)
  // The same after the page was put away and loaded again.
  const later = new Reading()
  // Nothing heard gives no draft, and a new `Reading` is already empty.
  if (reading.draft) later.restore(reading.draft)
  expect([later.state, later.codes, later.replaced]).toEqual([
    state,
    reading.codes,
    reading.replaced,
  ])
})

test('a reader that brings its list again after the page was loaded again, and more, has replaced nothing', () => {
  const reading = new Reading()
  read(reading, all.slice(0, 94), 200)
  const later = new Reading()
  later.restore(reading.draft!)
  read(later, chips(230), 230)
  expect(later.complete(chips(230))).toBe(true)
  // Nothing was lost before the draft, so 30 codes beyond the 200 told of replace nothing.
  expect([later.codes.length, later.replaced]).toEqual([230, undefined])
})

test('codes that linen can not have are left out; an end that is told twice is one', () => {
  const reading = new Reading()
  const list = ['', 'A'.repeat(11), 'B'.repeat(12), 'C'.repeat(36), 'D'.repeat(37)]
  reading.begin()
  expect(reading.complete(list)).toBe(true)
  expect(reading.codes).toEqual(list.slice(2, 4))
  // No reading is under way now and no code was added, so this is no news.
  expect(reading.complete(list)).toBe(false)

  const all = new Reading(true)
  all.complete(list)
  expect(all.codes).toEqual(list.slice(1))
})
