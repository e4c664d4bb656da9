// What the packer compares: what the customer is owed of each product, and what is packed of it.

import { type Column, lineTable } from '#blocks/record'
import type { WorkCheckOrder } from '#business/chips'
import {
  sumByProduct,
  type WorkOutOrderDetail,
  type WorkRepairOrderDetail,
} from '#business/dispatch'
import { type ComProductId, nameAmong } from '#business/products'
import { html, nothing, type TemplateResult } from '#kit'
import { addAmounts, t } from '#runtime'
import type { OwedProduct } from './recipient'
import './packRows.css'

export type Pack = Pick<WorkCheckOrder, 'id' | 'productId' | 'productName' | 'totalQty'>

export const piecesIn = (packs: Pack[]): number =>
  packs.reduce((sum, { totalQty }) => sum + (Number(totalQty) || 0), 0)

/** What an order names of each pack. */
export const linesOf = (packs: Pack[]): WorkOutOrderDetail[] =>
  packs.map(({ id, productId, productName, totalQty }) => ({
    productId,
    productName,
    checkOrderId: id,
    qty: Number(totalQty) || 0,
  }))

/** What is packed of each product, by the product's id. */
export const kindsOf = (packs: Pack[]): WorkRepairOrderDetail[] =>
  sumByProduct(linesOf(packs)).sort((a, b) => a.productId - b.productId)

export interface PackRow {
  productId: ComProductId
  /** With what tells it from others of its name. */
  productName: string
  /** Nothing for a product that the customer hasn't had yet. */
  product: OwedProduct | undefined
  /** Nothing when none is packed. */
  packed: number | undefined
}

const isSame = (a: ComProductId, b: ComProductId) => String(a) === String(b)

export function packRows(products: OwedProduct[], packs: Pack[]): PackRow[] {
  const kinds = kindsOf(packs)
  const packedOf = (id: ComProductId) => kinds.find((kind) => isSame(kind.productId, id))?.qty
  const added = kinds.filter(
    ({ productId }) => !products.some(({ refProductId }) => isSame(refProductId, productId)),
  )
  return [
    ...products.map((product) => ({
      productId: product.refProductId,
      productName: nameAmong(product, [...products, ...added]),
      product,
      packed: packedOf(product.refProductId),
    })),
    ...added.map(({ qty, ...kind }) => ({ ...kind, product: undefined, packed: qty })),
  ]
}

/** The packs as their slip names them: like the table. */
export function namedPacks(products: OwedProduct[], packs: Pack[]): Pack[] {
  const rows = packRows(products, packs)
  return packs.map((pack) => {
    const { productName } = rows.find(({ productId }) => isSame(productId, pack.productId))!
    return { ...pack, productName }
  })
}

/** All that is known of each product, with the sums. */
export function fullColumns(rows: PackRow[]): Column<PackRow>[] {
  const text = (key: string) => t(`addWorkOutOrderInfo.${key}`)
  const figure = (
    title: string,
    name: 'contractQty' | 'outedQty' | 'deductQty' | 'oweCount' | 'commendQty',
    numberCss?: string,
  ): Column<PackRow> => ({
    title,
    kind: 'count',
    value: ({ product }) => Number(product?.[name]) || 0,
    sum: true,
    numberCss,
  })
  const isPacked = rows.some(({ packed }) => packed !== undefined)
  return [
    { title: t('common.thProduct'), value: ({ productName }) => productName },
    figure(text('thRentQty'), 'contractQty'),
    figure(text('thContractOrderQty'), 'outedQty'),
    figure(t('common.thDeduct'), 'deductQty', 'bad'),
    figure(text('thOwe'), 'oweCount'),
    figure(text('thCommendQty'), 'commendQty', 'bad'),
    {
      title: text('thSendQty'),
      kind: 'count',
      value: ({ packed = '' }) => packed,
      sum: addAmounts(rows.map(({ packed, product }) => (isPacked ? packed : product?.qty))),
    },
  ]
}

/** What the customer is owed, and what is packed. */
export const shortColumns = (): Column<PackRow>[] => [
  { title: t('common.thProduct'), value: ({ productName }) => productName },
  {
    title: t('addWorkOutOrderInfo.thOwe'),
    kind: 'count',
    value: ({ product }) => (product ? product.oweCount : ''),
  },
  {
    title: t('addWorkOutOrderInfo.thSendQty'),
    kind: 'count',
    value: ({ packed, product }) => packed ?? product?.qty ?? '',
  },
]

/** What is packed, while nobody knows what the customer is owed. */
export const packedColumns = (): Column<PackRow>[] => [
  { title: t('common.thProduct'), value: ({ productName }) => productName },
  {
    title: t('addWorkOutOrderInfo.thSendQty'),
    kind: 'count',
    value: ({ packed }) => packed,
    sum: true,
  },
]

export const packTable = (rows: PackRow[], columns: Column<PackRow>[]): TemplateResult =>
  html`<div class=${columns.length > 4 ? 'pack-figures' : nothing}>
    ${lineTable(rows, columns, {
      id: 'ulProductListBox',
      css: ({ packed }) => (packed ? 'packed' : ''),
    })}
  </div>`
