// Changes a storage.
import { RecordForm } from '#blocks/recordScreen'
import { storageFields } from '#business/storages/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // The same fields as for a new storage, but filled from the loaded record and sent to the
    // update address.
    new RecordForm({
      fields: storageFields(),
      load: '/storage/storageInfo/ajax/loadStorageInfo',
      save: '/storage/storageInfo/ajax/updateStorageInfo',
      savedText: '',
    })
  },
})
