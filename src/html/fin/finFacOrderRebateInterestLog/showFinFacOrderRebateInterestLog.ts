// Interest that a laundry got back, to be read.
import { RecordView } from '#blocks/recordScreen'
import { rebateFields } from '#business/finance/books'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: rebateFields(),
      load: '/fin/finFacOrderRebateInterestLog/loadFinFacOrderRebateInterestLog',
    })
  },
})
