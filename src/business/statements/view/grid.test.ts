/*
 * Draws one set of lines as a statement and compares the text of its table rows, for both looks
 * and both ways of billing. The lines cover an ordinary product, one without a price, one with a
 * negative count and one with no days.
 */
import { expect, test } from 'vitest'
import type { DeptStatement, StatementDay } from '#business/statements'
import { render } from '#kit'
import { type GridLook, statementGrid } from './grid'

const line = (productName: string, productPrice: number, days: StatementDay[]) => ({
  productName,
  productPrice,
  sourceType: 1,
  statisticsContent: JSON.stringify(days),
})
const lines = [
  line('towel', 2.5, [
    { orderDate: '2024-05-01', cnt: 10, backCnt: 2 },
    { orderDate: '2024-05-03', cnt: 5 },
  ]),
  line('unpriced', 0, [
    { orderDate: '2024-05-02', cnt: 1 },
    { orderDate: '2024-05-02', cnt: 3 },
  ]),
  line('sent back', 1, [{ orderDate: '2024-05-02', cnt: -1, backCnt: 3 }]),
  line('nothing', 9, []),
]

/** A row a text. On a phone, what the days come to stands before them. */
function draw(look: GridLook, workOrderBillType: 0 | 1): string[] {
  const box = document.createElement('div')
  const repInfo = { cusComName: 'Hotel', workOrderBillType } as DeptStatement['repInfo']
  const period = { startDate: '2024-05-01 00:00:00', endDate: '2024-05-03 23:59:59' }
  render(statementGrid({ repInfo, datas: lines }, period, look), box)
  // The first row is skipped, so index 0 is the first product.
  const rows = [...box.querySelectorAll('tr')].slice(1)
  const shown = (cell: Element) => cell.textContent.trim().replace(/showReport\w+\./g, '')
  return rows.map((row) => [...row.cells].map(shown).join('|'))
}

test('deliveries are billed less what came back; each side reads its own corrections', () => {
  // Towels: 10 - 2 + 5 = 13 pieces, at 2.50 makes 32.50. Two entries of one day share a cell, 1 +
  // 3 = 4. The quantity 17 is 13 + 4 without the -4, yet the amount is 32.50 - 4.00.
  expect(draw('company', 1)).toEqual([
    'towel|13|2.50|32.50|txtScanned|10∕2||5',
    'unpriced|4|0|0.00|txtScanned||4|',
    'sent back|-4|1.00|-4.00|txtScanned||-1∕3|',
    'lblAllQty：17 ， lblAllAmount：28.50',
  ])
  // The -1 goes from the cell, but the row's -4 stays in the quantity: 13 + 4 - 4.
  expect(draw('customer', 1).slice(2)).toEqual([
    'sent back|-4|1.00|-4.00|txtScanned||∕3|',
    'lblAllQty：13 ， lblAllAmount：28.50',
  ])
})

test('collections are billed whole', () => {
  // 10 + 5 = 15: the 2 that came back is still shown but not taken off.
  expect(draw('company', 0)[0]).toBe('towel|15|2.50|37.50|txtScanned|10∕2||5')
})
