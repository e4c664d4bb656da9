/*
 * Plays the part of a sled against `SledMemory` by running short scripts of steps, then compares
 * what is here, what is still to come and what was missed. Each `sled()` stands for another page
 * with the same device id, so such pages know of each other only through `localStorage` or a
 * `place` handed over. A script begins with `link`, since that is when a memory takes up what is
 * stored.
 */
import { beforeEach, expect, test } from 'vitest'
import { finishSleds, SledMemory } from './sledMemory'

beforeEach(() => localStorage.clear())

const missed: number[] = []
const sled = () => new SledMemory('1', (missing) => missed.push(missing))
beforeEach(() => {
  missed.length = 0
})

type Step = (memory: SledMemory) => void
const count =
  (...totals: number[]): Step =>
  (memory) => {
    for (const total of totals) memory.count(total)
  }
const fetch =
  (bag: string, from: number, to: number): Step =>
  (memory) => {
    for (let i = from; i <= to; i++) memory.fetch(bag + i, i)
  }
const link: Step = (memory) => memory.resume()
const ask =
  (code: string): Step =>
  (memory) =>
    memory.recognise(code)
const save: Step = (memory) => memory.finish()
/**
 * The second `count(5)` matters: only a total equal to the one before makes the count certain.
 */
const bag = [link, count(5), fetch('A', 1, 5), count(5)]

test.each<[string, Step[], string]>([
  ['told of pieces', [link, count(120)], '0 here, 120 more'],
  ['told of 10 that never were', [...bag, count(15), count(5, 5)], '5 here, 0 more, certain'],
  ['told once of fewer', [...bag, count(1)], '5 here, 0 more'],
  [
    'told twice of fewer, since it has another list',
    [...bag, count(3, 3)],
    '0 here, 3 more, certain',
  ],
  ['was away, and has scanned more', [...bag, link, count(7), ask('A5')], '5 here, 2 more'],
  ['was away, and has another list', [...bag, link, count(7), ask('B5')], '0 here, 7 more'],
  ['brought what is saved', [...bag, save], '5 here, 0 more, certain'],
  ['was away since a save', [...bag, save, link, count(6), ask('A5')], '5 here, 1 more'],
])('a sled that %s', (_, steps, expected) => {
  const memory = sled()
  for (const step of steps) step(memory)
  const { here, more, isCertain } = memory
  expect(`${here} here, ${more} more${isCertain ? ', certain' : ''}`).toBe(expected)
  // A new list is also reported when nothing was missing, as with `count(3, 3)` after five fetched
  // codes, so zeros are left out.
  expect(missed.filter(Boolean)).toEqual([])
})

test('what it had told of, and no longer has, is told', () => {
  const memory = sled()
  for (const step of [link, count(60), fetch('A', 1, 20), link, count(30), ask('B20')]) step(memory)
  memory.clearedByKey()
  // 60 told less 20 fetched leaves 40 at the second link; the new list's 30 are all lost to the
  // key.
  expect(missed).toEqual([40, 30])
})

test('a later page begins after what is saved, and knows what was read before', () => {
  const memory = sled()
  for (const step of [...bag, save, fetch('A', 6, 9)]) step(memory)
  memory.keep()
  const later = sled()
  for (const step of [link, count(12), ask('A9')]) step(later)
  expect([later.here, later.more]).toEqual([5, 7])
  fetch('A', 6, 12)(later)
  // `keep` stored A9 as last but 5 as done, so codes 6 to 9 are read again.
  expect(later.readBefore).toBe(4)
})

test('what a sled has read and another reader has saved doesn’t come again', () => {
  const memory = sled()
  for (const step of bag) step(memory)
  finishSleds({ 1: memory.place })
  const later = sled()
  for (const step of [link, count(7), ask('A5')]) step(later)
  expect([later.here, later.more]).toEqual([5, 2])
})

test('a page that comes back to the front knows what others have saved since', () => {
  const memory = sled()
  for (const step of [...bag, save]) step(memory)
  const other = sled()
  for (const step of [link, count(3, 3), fetch('B', 1, 3), save]) step(other)
  for (const step of [link, count(4), ask('B3')]) step(memory)
  // The stored 3 is less than this page's 5, but is taken over because the page had nothing
  // unsaved.
  expect([memory.here, memory.more]).toEqual([3, 1])
})

test('a reading that is saved late takes back nothing of what another screen has saved since', () => {
  const memory = sled()
  for (const step of bag) step(memory)
  const other = sled()
  for (const step of [link, count(8), fetch('A', 1, 8), save]) step(other)
  const later = sled()
  later.restore(memory.place)
  for (const step of [link, save]) step(later)
  // On `link` the stored 8 exceeds the restored 5, so saving can't lower it.
  expect(later.here).toBe(8)
})
