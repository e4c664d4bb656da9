/*
 * Checks what goodsLine makes of a product with null details: blanks, a price of 0, and realQty
 * taken from qty.
 */
import { expect, test } from 'vitest'
import { goodsLine } from '.'

test('goods that nobody has priced begin with 0, and what isn’t known of them with nothing', () => {
  const unknown = { spec: null, color: null, unit: null, salePrice: null }
  const line = goodsLine({ productId: 7, productName: '浴巾', ...unknown } as never, 2)
  expect(line).toMatchObject({ spec: '', color: '', unit: '', price: '0', realQty: '2' })
})
