// A goods receipt, to be read.
import { RecordView } from '#blocks/recordScreen'
import { receiptFields } from '#business/storages/receipts'
import { initWindowReady } from '#runtime'

// Loads one receipt and shows it through the shared `receiptFields`; nothing is saved from here.
initWindowReady({
  plusReady() {
    new RecordView({
      fields: receiptFields(),
      load: '/storage/productInOrder/ajax/loadProductInOrder',
    })
  },
})
