// A new storage.
import { RecordForm } from '#blocks/recordScreen'
import { storageFields } from '#business/storages/list'
import { initWindowReady, isMaker } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: storageFields(),
      save: '/storage/storageInfo/ajax/saveStorageInfo',
      savedText: '',
      repeats: {
        lookIn: `/html/storage/storageInfo/listStorageInfo${isMaker() ? '_fac' : ''}.html`,
      },
    })
  },
})
