/*
 * Checks how readOf shares out one reading, by chip names where every delivery has them, otherwise
 * all or nothing.
 */
import { expect, test } from 'vitest'
import { type Delivery, readOf } from './deliveries'

/**
 * The lower-case s1 still matches S1 and comes back as read; X1 is awaited by neither sea nor
 * hill.
 */
const codes = ['s1', 'S2', 'H1', 'X1']
const sea: Delivery = { orderId: 1, awaited: new Set(['S1', 'S2']) }
const hill: Delivery = { orderId: 2, awaited: new Set(['H1']) }
const unnamed: Delivery = { orderId: 3 }

test.each<[string, Delivery[], found: Delivery[], own: string[]]>([
  ['one of two hotels’', [sea], [sea, hill], ['s1', 'S2']],
  ['both', [sea, hill], [sea, hill], ['s1', 'S2', 'H1']],
  ['one whose chips nobody names', [unnamed], [unnamed], codes],
  ['one of those beside another hotel’s', [unnamed], [unnamed, hill], []],
])('of all that is read, a delivery gets its own: %s', (_, orders, found, own) => {
  // readOf never looks at the answer; the type requires it.
  expect(readOf(orders, { codes, orders: found, answer: { state: 0, data: found } })).toEqual(own)
})
