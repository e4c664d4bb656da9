// A line of a delivery note, to be read.
import { RecordView } from '#blocks/recordScreen'
import { lineFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: lineFields(),
      load: '/company/contractOrderDetail/ajax/loadContractOrderDetail',
    })
  },
})
