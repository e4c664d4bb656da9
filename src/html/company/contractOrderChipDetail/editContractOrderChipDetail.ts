// Changes a piece on a delivery note as a plain record.
import { RecordForm } from '#blocks/recordScreen'
import { chipFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: chipFields(),
      load: '/company/contractOrderChipDetail/ajax/loadContractOrderChipDetail',
      save: '/company/contractOrderChipDetail/ajax/updateContractOrderChipDetail',
    })
  },
})
