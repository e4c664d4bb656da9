// A new line of a delivery note, entered as a plain record.
import { RecordForm } from '#blocks/recordScreen'
import { lineFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: lineFields(),
      save: '/company/contractOrderDetail/ajax/saveContractOrderDetail',
      list: '/html/company/contractOrderDetail/listContractOrderDetail.html',
    })
  },
})
