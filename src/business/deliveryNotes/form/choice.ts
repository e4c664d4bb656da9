import { pickStored, type StorageProduct } from '#business/storages/goods'
import { alert } from '#kit'
import { t } from '#runtime'

/** Lets the user choose of what a storage holds. */
export async function chooseFrom(storageId: string | undefined): Promise<StorageProduct[]> {
  if (storageId) return pickStored(storageId)
  await alert(t('addProductOutOrderByBle.msgNoStorage'))
  return []
}
