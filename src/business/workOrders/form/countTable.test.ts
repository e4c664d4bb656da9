/*
 * Checks how counts survive when the rows of a table are exchanged, without drawing anything. Rows
 * are set directly, then replace or takeUp merges others into them, and the result is compared in
 * order.
 */
import { expect, test } from 'vitest'
import { CountTable, emptyRow } from './countTable'

/**
 * Neither test adds products or draws, so these do nothing.
 */
const options = { isDelivery: () => false, newRows: async () => [], redraw: () => {} }

const row = (productName: string, getCount = '', spec = '') => ({
  ...emptyRow({ productName, spec }),
  getCount,
})

test('what was counted of two sizes with one name stays apart when another customer is chosen', () => {
  const table = new CountTable(options)
  table.rows = [row('床单', '56', '1.8米'), row('床单', '59', '1.5米')]
  const before = table.rows
  table.replace([row('床单', '', '1.5米'), row('床单', '', '1.8米'), row('被套')])
  expect(table.rows.map(({ spec, getCount }) => [spec, getCount])).toEqual([
    ['1.5米', '59'],
    ['1.8米', '56'],
    ['', ''],
  ])
  // Who has only looked, or typed the same again, has nothing to lose.
  expect(table.differs(before)).toBe(false)
  // One piece fewer than the 59 in before, whose rows replace has left untouched.
  table.rows[0]!.getCount = '58'
  expect(table.differs(before)).toBe(true)
})

test('what others have corrected is taken up, but for what was counted or removed here', () => {
  const table = new CountTable(options)
  const before = [row('床单', '10'), row('被套', '10'), row('枕套', '10'), row('浴巾', '10')]
  // The sheets were counted anew, the pillow cases removed.
  table.rows = [row('床单', '12'), row('被套', '10'), row('浴巾', '10')]
  // Sheets keep 12 and pillow cases stay away, as both differ here from before; the vanished bath
  // towel loses its count but keeps its row.
  const now = [row('床单', '20'), row('被套', '20'), row('枕套', '20'), row('面巾', '5')]
  table.takeUp(before, now)
  expect(table.rows.map(({ productName, getCount }) => [productName, getCount])).toEqual([
    ['床单', '12'],
    ['被套', '20'],
    ['浴巾', ''],
    ['面巾', '5'],
  ])
})
