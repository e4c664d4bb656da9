// A line of an invoice, to be read.
import { RecordView } from '#blocks/recordScreen'
import { lineFields } from '#business/invoices/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: lineFields(),
      load: '/invoice/fpOrderDetail/ajax/loadFpOrderDetail',
    })
  },
})
