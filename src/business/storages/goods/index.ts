// Goods that leave a storage: which storage it is, and what it holds.
import { pick } from '#blocks/form'
import type { ComProductId } from '#business/products'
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

/**
 * Lets the user choose the storage. Another one may not hold the goods that were chosen from the one before: they go, or
 * nothing changes and nothing comes back.
 */
export async function chooseStorage(
  before: string | undefined,
  goods: ChosenGoods,
): Promise<{ storageId: string; storageName: string } | undefined> {
  const [{ storageId, storageName }] = await pick('storage')
  if (goods.hasAdded && String(storageId) !== before) {
    const title = t('common.msgTitle')
    if (!(await confirm(t('storageGoods.askStorage'), { title, danger: true }))) return undefined
    goods.dropAdded()
  }
  return { storageId: String(storageId), storageName }
}
