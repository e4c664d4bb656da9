// Corrects the record of a share.
import { RecordForm } from '#blocks/recordScreen'
import { type FinDistributionShareInfo, shareFields } from '#business/distributors/shares'
import { initWindowReady } from '#runtime'

// Loads a share into the same fields that are used for adding one, and saves it through the update
// call.
initWindowReady({
  plusReady() {
    new RecordForm<FinDistributionShareInfo>({
      fields: shareFields(),
      load: '/fin/finDistributionShareInfo/loadFinDistributionShareInfo',
      save: '/fin/finDistributionShareInfo/updateFinDistributionShareInfo',
    })
  },
})
