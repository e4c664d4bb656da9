// A buyer, to be read.
import { RecordView } from '#blocks/recordScreen'
import { buyerFields } from '#business/invoices/records'
import { initWindowReady } from '#runtime'

// Loads a single buyer and shows it through the same buyerFields that the form uses.
initWindowReady({
  plusReady() {
    new RecordView({
      fields: buyerFields(),
      load: '/invoice/fpGovCustomer/ajax/loadFpGovCustomer',
    })
  },
})
