/*
 * Lets the user pick a storage from a paged list and hands over its number and name.
 */
import { pagedPicker } from '#blocks/picker'
import type { StorageInfo } from '#business/storages'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    pagedPicker<StorageInfo>({
      url: '/storage/storageInfo/ajax/loadStorageInfoList',
      id: ({ storageId }) => storageId,
      content: ({ storageName }) => storageName,
      answer: ({ storageId, storageName }) => ({ storageId, storageName }),
    })
  },
})
