// The record of a share, to be read.
import { RecordView } from '#blocks/recordScreen'
import { type FinDistributionShareInfo, shareFields } from '#business/distributors/shares'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView<FinDistributionShareInfo>({
      fields: shareFields(),
      load: '/fin/finDistributionShareInfo/loadFinDistributionShareInfo',
    })
  },
})
