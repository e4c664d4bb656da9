import { expect, test } from 'vitest'
import { newRow, type PriceRow } from './priceRow'
import { layOver, typedRows } from './typedRows'

interface Product {
  id?: number
  productName: string
  price?: number
  spec: string
  color: string
  priceList: []
}

const product = (productName: string, price?: number, id?: number): Product => ({
  id,
  productName,
  price,
  spec: '',
  color: '',
  priceList: [],
})
const rowOf = (each: Product) => newRow(each, { price: each.price })
const typed = (row: PriceRow<Product>, price: string) => ({ ...row, values: { price } })

const cases: [what: string, before: PriceRow<Product>[], now: Product[], result: string][] = [
  [
    'what others have changed stays',
    [rowOf(product('towel', 1, 1)), typed(rowOf(product('sheet', 2, 2)), '2.5')],
    [product('towel', 1.5, 1), product('sheet', 2, 2)],
    '1:towel=1.5 2:sheet=2.5',
  ],
  [
    'a deleted product does not come back',
    [typed(rowOf(product('towel', 1, 1)), '3'), rowOf(product('sheet', 2, 2))],
    [product('sheet', 2, 2)],
    '2:sheet=2 gone:towel',
  ],
  [
    'one that somebody else has added, too, is there once, with their price',
    [{ ...rowOf(product('blanket', 11)), addedTo: [1] }],
    [product('towel', 1, 1), product('blanket', 9, 3)],
    '1:towel=1 3:blanket=9',
  ],
  [
    'a second one of a kind stays apart from the first, in its place',
    [{ ...rowOf(product('towel')), addedTo: [1, 2] }, rowOf(product('towel', 5.5, 1))],
    [product('towel', 5.5, 1), product('sheet', 2, 2)],
    'new:towel= 1:towel=5.5 2:sheet=2',
  ],
  [
    'two of a kind that were stored without an answer are two',
    ['6', '7'].map((price) => ({ ...typed(rowOf(product('towel')), price), addedTo: [] })),
    [product('towel', 6, 1), product('towel', 0, 2)],
    '1:towel=6 2:towel=7',
  ],
]

test.each(cases)('%s', (_, before, now, result) => {
  const { rows, gone } = layOver(now.map(rowOf), typedRows(before), {
    key: 'id',
    isSame: (stored, { productName }) => stored.productName === productName,
    rowOf,
  })
  const texts = rows.map(
    ({ product: { id, productName }, values }) => `${id ?? 'new'}:${productName}=${values.price}`,
  )
  expect([...texts, ...gone.map(({ productName }) => `gone:${productName}`)].join(' ')).toBe(result)
})
