// A new delivery note, entered as a plain record.
import { RecordForm } from '#blocks/recordScreen'
import { noteFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: noteFields(),
      save: '/company/contractOrderInfo/ajax/saveContractOrderInfo',
      list: '/html/company/contractOrderInfo/listContractOrderInfo.html',
    })
  },
})
