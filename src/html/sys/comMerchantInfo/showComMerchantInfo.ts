// A merchant number, to be read.
import { RecordView } from '#blocks/recordScreen'
import { merchantNumberFields } from '#business/merchants/numbers'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: merchantNumberFields(),
      load: '/company/comMerchantInfo/ajax/loadComMerchantInfo',
    })
  },
})
