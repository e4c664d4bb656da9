// Goods that leave a storage: which storage it is, and what it holds.
import { pick } from '#blocks/form'
import type { LineColumn } from '#blocks/lineForm'
import { type ComProductId, productTitle } from '#business/products'
import { t } from '#runtime'

export interface StorageProduct {
  productId: ComProductId
  productName: string
  spec: string
  color: string
  unit: string
  salePrice: number
  /** How many the storage holds. */
  systemQty: number
}

export const pickStored = (storageId: string): Promise<StorageProduct[]> =>
  pick('storageProduct', { isMultiple: true, params: { storageId } })

/** As it is typed. */
export interface StockLine extends Omit<StorageProduct, 'salePrice'> {
  qty: string
}

/** For a form whose lines say how much of each product leaves a storage. `tooMuch` is said when it holds less. */
export const stockCounts = <Line extends StockLine>(tooMuch: string) => ({
  title: productTitle,
  id: ({ productId }: Line) => productId,
  facts: [
    {
      title: t('common.thInvQty'),
      kind: 'count' as const,
      value: ({ systemQty }: Line) => systemQty,
    },
  ],
  columns: [
    {
      name: 'qty',
      title: t('common.thQty'),
      kind: 'count',
      required: true,
      min: 1,
      limit: { of: ({ systemQty }) => systemQty, text: tooMuch },
    },
  ] satisfies LineColumn<Line>[],
})
