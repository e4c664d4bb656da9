// Changes an entry in the platform's books.
import { RecordForm } from '#blocks/recordScreen'
import { companyFlowFields } from '#business/finance/books'
import { initWindowReady } from '#runtime'

// Loads an entry into the form built from `companyFlowFields` and saves it through a separate
// update call.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: companyFlowFields(),
      load: '/fin/finCompanyFlowInfo/loadFinCompanyFlowInfo',
      save: '/fin/finCompanyFlowInfo/updateFinCompanyFlowInfo',
    })
  },
})
