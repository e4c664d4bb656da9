// A piece on a delivery note, to be read.
import { RecordView } from '#blocks/recordScreen'
import { chipFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: chipFields(),
      load: '/company/contractOrderChipDetail/ajax/loadContractOrderChipDetail',
    })
  },
})
