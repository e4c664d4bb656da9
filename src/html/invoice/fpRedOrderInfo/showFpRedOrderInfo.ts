// What the tax platform is told of a red invoice.
import { RecordView } from '#blocks/recordScreen'
import { redFields } from '#business/invoices/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: redFields(),
      load: '/invoice/fpRedOrderInfo/ajax/loadFpRedOrderInfo',
    })
  },
})
