/*
 * Builds the fields of a storage's form afresh on each call, so their labels are looked up then;
 * the id goes along only when editing.
 */
import { type Field, text, unseen } from '#blocks/recordScreen'
import type { StorageInfo } from '#business/storages'
import { t } from '#runtime'

export const storageFields = (): Field<StorageInfo>[] => [
  unseen('storageId', { on: ['edit'] }),
  text('storageName', t('addStorageInfo.lblStorageName'), { required: true, max: 20 }),
  text('address', t('addStorageInfo.lblAddress'), { required: true, max: 100 }),
  text('description', t('addStorageInfo.lblDescription'), { max: 200 }),
]
