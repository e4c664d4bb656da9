/*
 * Checks how a reading is split into pieces that are due, newly arrived and foreign to the
 * confirmed orders. Orders that name their awaited chips are matched chip by chip, while the
 * others depend on which order numbers the reading came with. Each row of the table goes through
 * `arrivedOf` alone, without any request.
 */
import { expect, test } from 'vitest'
import { arrivedOf, type Delivery } from './readDeliveries'

const chips = (letter: string, count: number) => Array.from({ length: count }, (_, i) => letter + i)

/** Under way with ten pieces; of `late` six have arrived before. */
const order = (orderId: number, more: Delivery = {}): Delivery => ({
  orderId,
  orderState: 0,
  totalQty: 10,
  realQty: 0,
  ...more,
})
const sea = order(1, { awaited: new Set(chips('S', 10)) })
const hill = order(2, { awaited: new Set(chips('H', 10)) })
/**
 * Ten pieces less the six that arrived leave 4 due, as many as the chips named here.
 */
const late = order(3, { orderState: 1, realQty: 6, awaited: new Set(chips('L', 4)) })
const unnamed = order(4)
const other = order(5)

// After the title come the confirmed orders, the codes read, the order numbers found, then the
// expected due, newly arrived and others. With 17 codes from orders 4 and 5 but only 4 confirmed,
// nobody can tell whose they are: newly arrived is undefined.
test.each<[string, Delivery[], string[], string[] | undefined, number, number | undefined, number]>(
  [
    ['only another hotel’s', [sea], chips('h', 12), ['2'], 10, 0, 12],
    [
      'two hotels’, one confirmed',
      [sea],
      [...chips('s', 9), ...chips('H', 10)],
      ['1', '2'],
      10,
      9,
      10,
    ],
    [
      'two hotels’, both confirmed',
      [sea, hill],
      [...chips('S', 9), ...chips('H', 10)],
      ['1', '2'],
      20,
      19,
      0,
    ],
    [
      'what turns up later, and what was there',
      [late],
      [...chips('L', 1), ...chips('M', 6)],
      ['3'],
      4,
      1,
      6,
    ],
    ['of an order whose chips nobody names', [unnamed], chips('U', 7), ['4'], 10, 7, 0],
    ['of two of them, one confirmed', [unnamed], chips('U', 17), ['4', '5'], 10, undefined, 0],
    ['of two of them, both confirmed', [unnamed, other], chips('U', 17), ['4', '5'], 20, 17, 0],
    ['of none of them', [unnamed], chips('H', 10), ['2'], 10, 0, 10],
    ['when the server refuses to tell', [unnamed], chips('U', 10), undefined, 10, undefined, 0],
  ],
)('linen is read: %s', (_, orders, codes, orderIds, due, newlyArrived, others) => {
  expect(arrivedOf(orders, { codes, orderIds, answer: { state: 0 } as never })).toEqual({
    due,
    newlyArrived,
    others,
  })
})
