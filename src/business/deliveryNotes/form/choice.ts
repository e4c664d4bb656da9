import { pick } from '#blocks/form'
import type { ComProductId } from '#business/products'
import { alert } from '#kit'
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

/** Lets the user choose of what a storage holds. */
export async function chooseFrom(storageId: string | undefined): Promise<StorageProduct[]> {
  if (storageId) return pick('storageProduct', { isMultiple: true, params: { storageId } })
  await alert(t('addProductOutOrderByBle.msgNoStorage'))
  return []
}
