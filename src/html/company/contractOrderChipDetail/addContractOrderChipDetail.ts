// A new piece on a delivery note, entered as a plain record.
import { RecordForm } from '#blocks/recordScreen'
import { chipFields } from '#business/deliveryNotes/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: chipFields(),
      save: '/company/contractOrderChipDetail/ajax/saveContractOrderChipDetail',
      list: '/html/company/contractOrderChipDetail/listContractOrderChipDetail.html',
    })
  },
})
