/*
 * Checks how packRows names rows when products share a name, and that packed products which aren't
 * owed come last.
 */
import { expect, test } from 'vitest'
import { packRows } from './packRows'
import type { OwedProduct } from './recipient'

test('size and colour tell what a customer is owed where a name comes twice, also with a pack of an unknown size', () => {
  const owed = (refProductId: number, productName: string, spec: string) =>
    ({ refProductId, productName, spec, color: '白' }) as OwedProduct
  const products = [
    owed(1, '浴巾', '70×140cm'),
    owed(2, '浴巾', '60×120cm'),
    owed(3, '面巾', '35×75cm'),
    owed(4, '地巾', '50×80cm'),
  ]
  // Product 5 isn't owed, so it gets its own row; its name also makes product 4 show size and
  // colour.
  const rows = packRows(products, [{ id: 9, productId: 5, productName: '地巾', totalQty: 10 }])
  expect(rows.map(({ productName }) => productName)).toEqual([
    '浴巾 70×140cm 白',
    '浴巾 60×120cm 白',
    '面巾',
    '地巾 50×80cm 白',
    '地巾',
  ])
})
