// Everything that is known of a merchant that receives a part.
import { RecordView } from '#blocks/recordScreen'
import {
  type FinDistributionCompanyRef,
  receiverViewFields,
} from '#business/distributors/splitting'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView<FinDistributionCompanyRef>({
      fields: receiverViewFields(),
      load: '/fin/finDistributionCompanyRef/ajax/loadFinDistributionCompanyRef',
    })
  },
})
