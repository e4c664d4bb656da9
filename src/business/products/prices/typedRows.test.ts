/*
 * Checks how typed rows are laid over newly loaded products. Each case turns the rows from before
 * into typed rows, lays them over the products of the next load and compares the outcome, order
 * included, as one line of text.
 */
import { expect, test } from 'vitest'
import { enter, unedited, valuesOf } from '#runtime'
import { type PriceRow, textsOf } from './priceRow'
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
/**
 * A product without an id counts as offered, and a missing price becomes an empty text, hence
 * `new:towel=` in a result.
 */
const rowOf = (each: Product): PriceRow<Product> => ({
  product: each,
  origin: each.id ? 'stored' : 'offered',
  edit: unedited(textsOf({ price: each.price })),
})
const typed = (row: PriceRow<Product>, price: string) => ({
  ...row,
  edit: enter(row.edit, { price }),
})
/**
 * `typedRows` keeps such a row even with nothing typed into it, whereas an untouched stored one is
 * left out.
 */
const added = (each: Product) => ({ ...rowOf(each), origin: 'added' as const })

/**
 * In the case of the second towel, id 1 is known, so the stored towel can't be what the added one
 * has become; that one is put in again at its place 0.
 */
const cases: [what: string, before: PriceRow<Product>[], now: Product[], result: string][] = [
  [
    'what others have changed stays',
    [rowOf(product('towel', 1, 1)), typed(rowOf(product('sheet', 2, 2)), '2.5')],
    [product('towel', 1.5, 1), product('sheet', 2, 2)],
    '1:towel=1.5 2:sheet=2.5',
  ],
  [
    'what others have changed as well stays as typed',
    [typed(rowOf(product('towel', 1, 1)), '3')],
    [product('towel', 1.5, 1)],
    '1:towel=3',
  ],
  [
    'a deleted product does not come back',
    [typed(rowOf(product('towel', 1, 1)), '3'), rowOf(product('sheet', 2, 2))],
    [product('sheet', 2, 2)],
    '2:sheet=2',
  ],
  [
    'one that somebody else has added, too, is there once, with their price',
    [rowOf(product('towel', 1, 1)), added(product('blanket', 11))],
    [product('towel', 1, 1), product('blanket', 9, 3)],
    '1:towel=1 3:blanket=9',
  ],
  [
    'a second one of a kind stays apart from the first, in its place',
    [added(product('towel')), rowOf(product('towel', 5.5, 1))],
    [product('towel', 5.5, 1), product('sheet', 2, 2)],
    'new:towel= 1:towel=5.5 2:sheet=2',
  ],
  [
    'two of a kind that were stored without an answer are two',
    ['6', '7'].map((price) => typed(added(product('towel')), price)),
    [product('towel', 6, 1), product('towel', 7, 2)],
    '1:towel=6 2:towel=7',
  ],
]

test.each(cases)('%s', (_, before, now, result) => {
  // An id that is undefined gives an empty list, which `flatMap` drops, so `known` holds stored
  // products only.
  const rows = layOver(now.map(rowOf), typedRows(before), {
    key: 'id',
    known: before.flatMap(({ product: { id } }) => id ?? []),
    // Names alone can't tell two new towels apart. `layOver` uses up each match, so the one typed
    // as 6 gets id 1 and the next gets id 2.
    isSame: (stored, { productName }) => stored.productName === productName,
    rowOf,
  })
  const texts = rows.map(
    ({ product: { id, productName }, edit }) =>
      `${id ?? 'new'}:${productName}=${valuesOf(edit).price}`,
  )
  expect(texts.join(' ')).toBe(result)
})
