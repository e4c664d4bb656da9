import { pagedPicker } from '#blocks'
import type { StorageInfo } from '#records'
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
