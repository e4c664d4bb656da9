// The login of a company at the tax bureau, to be read.
import { RecordView } from '#blocks/recordScreen'
import { merchantFields } from '#business/invoices/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: merchantFields(),
      load: '/invoice/fpMerchantInfo/ajax/loadFpMerchantInfo',
    })
  },
})
