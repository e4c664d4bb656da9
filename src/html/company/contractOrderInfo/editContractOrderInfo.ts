// Changes a delivery note as a plain record.
import { RecordForm } from '#blocks/recordScreen'
import { noteFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: noteFields(),
      load: '/company/contractOrderInfo/ajax/loadContractOrderInfo',
      save: '/company/contractOrderInfo/ajax/updateContractOrderInfo',
    })
  },
})
