import { expect, test } from 'vitest'
import { CountTable, emptyRow } from './countTable'

test('what was counted of two sizes with one name stays apart when another customer is chosen', () => {
  const table = new CountTable({ isDelivery: () => false, redraw: () => {} })
  const row = (spec: string, getCount = '') => ({
    ...emptyRow({ productName: '床单', spec }),
    getCount,
  })
  table.rows = [row('1.8米', '56'), row('1.5米', '59')]
  table.replace([row('1.5米'), row('1.8米')])
  expect(table.rows.map(({ spec, getCount }) => [spec, getCount])).toEqual([
    ['1.5米', '59'],
    ['1.8米', '56'],
  ])
})
