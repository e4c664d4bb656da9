import { beforeEach, expect, test } from 'vitest'
import { SledMemory } from './sledMemory'

beforeEach(() => localStorage.clear())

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
const ask =
  (code: string): Step =>
  (memory) =>
    memory.recognise(code)
const scan =
  (code: string): Step =>
  (memory) =>
    memory.scan(code)
const ownKey: Step = (memory) => memory.clear()
const complete: Step = (memory) => memory.handOver()
const save: Step = (memory) => memory.finish()
const bag = [count(5, 5), fetch('A', 1, 5)]

test.each<[string, Step[], string]>([
  ['told once of pieces', [count(120)], 'uncounted 0/0'],
  ['told twice of them', [count(120, 120)], 'missing 0/120'],
  ['told once of 10 that never were', [count(120, 130, 120)], 'missing 0/120'],
  ['told twice of 10 more', [count(120, 130, 130)], 'missing 0/130'],
  ['told once of fewer', [...bag, count(1)], 'uncounted 5/5'],
  ['brought all', [...bag, count(5), ask('A1')], 'whole 5/5'],
  [
    'brought two bags, mixed',
    [count(5, 5), fetch('A', 1, 2), fetch('B', 3, 5), ask('B1')],
    'other 5/5',
  ],
  [
    'was cleared in the middle by its own key',
    [count(5, 5), fetch('A', 1, 2), ownKey],
    'other 2/5',
  ],
  ['holds fewer than it brought', [...bag, count(3, 3)], 'other 5/3'],
  ['scanned one more', [...bag, scan('A6'), scan('A6')], 'missing 5/6'],
  ['scanned one more, and counted it', [...bag, scan('A6'), count(6, 6)], 'missing 5/6'],
  ['brought what is saved', [...bag, complete, save], 'whole 0/0'],
  [
    'scanned one more since a save',
    [...bag, complete, save, scan('B1'), count(6, 6)],
    'missing 0/1',
  ],
  ['began another bag since a save', [...bag, complete, save, count(9), ask('B5')], 'other 0/0'],
])('a sled that %s', (_, steps, expected) => {
  const memory = new SledMemory('1')
  for (const step of steps) step(memory)
  expect(`${memory.state} ${memory.list.size}/${memory.total}`).toBe(expected)
})

test('a page that comes back to the front knows what others have saved of another list since', () => {
  const memory = new SledMemory('1')
  for (const step of [...bag, complete, save]) step(memory)
  const other = new SledMemory('1')
  other.begin()
  for (const step of [count(3, 3), fetch('B', 1, 3), complete, save]) step(other)
  memory.resume()
  for (const step of [count(4, 4), ask('B3')]) step(memory)
  expect([memory.state, memory.next, memory.total]).toEqual(['missing', 4, 1])
})

test('a later page leaves out what is saved, and asks for its last code to know the list again', () => {
  const memory = new SledMemory('1')
  for (const step of [...bag, complete, save]) step(memory)
  const later = new SledMemory('1')
  expect([later.next, later.total, later.mark]).toEqual([6, 0, { code: 'A5', number: 5 }])
  later.begin()
  expect(new SledMemory('1').next).toBe(1)
})

test('a reading that is saved late takes back nothing of what another screen has saved since', () => {
  const memory = new SledMemory('1')
  for (const step of [...bag, complete]) step(memory)
  const other = new SledMemory('1')
  for (const step of [count(8, 8), fetch('A', 1, 8), complete, save]) step(other)
  const later = new SledMemory('1')
  later.restore(memory.fetched!)
  save(later)
  expect(new SledMemory('1').next).toBe(9)
})

test('what is cleared after the page was loaded again is done with, also what had not been fetched', () => {
  const memory = new SledMemory('1')
  for (const step of [count(9, 9), fetch('A', 1, 5)]) step(memory)
  const later = new SledMemory('1')
  later.restore(memory.fetched!)
  later.finishAll()
  for (const step of [count(12, 12), ask('A1')]) step(later)
  expect([later.state, later.next, later.total]).toEqual(['missing', 10, 3])
})

test('what was left behind and is taken up again isn’t told as left out', () => {
  const memory = new SledMemory('1')
  for (const step of [count(2, 2), fetch('A', 1, 2), complete, save]) step(memory)
  for (const step of [count(5, 5), fetch('A', 3, 5), complete]) step(memory)
  const left = memory.fetched!
  save(memory)
  const later = new SledMemory('1')
  expect(later.leftOut).toBe(5)
  later.restore(left)
  expect(later.leftOut).toBe(2)
})
