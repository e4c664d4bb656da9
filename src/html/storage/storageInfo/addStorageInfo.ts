// A new storage.
import { RecordForm } from '#blocks/recordScreen'
import { storageFields } from '#business/storages/list'
import { getLoginInfo, initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const isMaker = getLoginInfo().comType === '03'
    new RecordForm({
      fields: storageFields(),
      save: '/storage/storageInfo/ajax/saveStorageInfo',
      savedText: '',
      seenIn: isMaker
        ? '/html/storage/storageInfo/listStorageInfo_fac.html'
        : '/html/storage/storageInfo/listStorageInfo.html',
    })
  },
})
