// An entry in the platform's books, to be read.
import { RecordView } from '#blocks/recordScreen'
import { companyFlowFields } from '#business/finance/books'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: companyFlowFields(),
      load: '/fin/finCompanyFlowInfo/loadFinCompanyFlowInfo',
    })
  },
})
