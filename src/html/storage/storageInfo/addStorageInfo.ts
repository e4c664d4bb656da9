// A new storage.
import { RecordForm } from '#blocks/recordScreen'
import { storageFields } from '#business/storages/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // Has no load address, unlike the form for changing a storage, so it starts without a record.
    new RecordForm({
      fields: storageFields(),
      save: '/storage/storageInfo/ajax/saveStorageInfo',
      savedText: '',
    })
  },
})
