// Changes a line of a delivery note as a plain record.
import { RecordForm } from '#blocks/recordScreen'
import { lineFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: lineFields(),
      load: '/company/contractOrderDetail/ajax/loadContractOrderDetail',
      save: '/company/contractOrderDetail/ajax/updateContractOrderDetail',
    })
  },
})
