// A share that the server hasn't made by itself.
import { RecordForm } from '#blocks/recordScreen'
import { type FinDistributionShareInfo, shareFields } from '#business/distributors/shares'
import { initWindowReady } from '#runtime'

// Fills a new record through the fields of `shareFields`; with no `load` given the form starts
// without a stored record, and `list` names the page of all shares.
initWindowReady({
  plusReady() {
    new RecordForm<FinDistributionShareInfo>({
      fields: shareFields(),
      save: '/fin/finDistributionShareInfo/saveFinDistributionShareInfo',
      list: '/html/fin/finDistributionShareInfo/listFinDistributionShareInfo.html',
    })
  },
})
