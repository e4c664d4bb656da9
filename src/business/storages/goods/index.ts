// Goods that leave a storage: which storage it is, and what it holds.
import { pick } from '#blocks/form'
import type { LineColumn } from '#blocks/lineForm'
import { type ComProductId, productTitle } from '#business/products'
import { confirm } from '#kit'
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

/** What was chosen from a storage. */
export interface ChosenGoods {
  hasAdded: boolean
  dropAdded(): void
}

/** What was chosen from a storage goes with it; false when the user would rather keep both. */
export async function mayLeaveStorage(goods: ChosenGoods): Promise<boolean> {
  if (!goods.hasAdded) return true
  const title = t('common.msgTitle')
  if (!(await confirm(t('storageGoods.askStorage'), { title, danger: true }))) return false
  goods.dropAdded()
  return true
}

/** Lets the user choose the storage. Nothing comes back when the user keeps the one before. */
export async function chooseStorage(
  before: string | undefined,
  goods: ChosenGoods,
): Promise<{ storageId: string; storageName: string } | undefined> {
  const [{ storageId, storageName }] = await pick('storage')
  if (String(storageId) !== before && !(await mayLeaveStorage(goods))) return undefined
  return { storageId: String(storageId), storageName }
}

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
