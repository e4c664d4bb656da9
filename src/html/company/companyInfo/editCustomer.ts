// Changes a customer and the terms agreed with it.
import { RecordForm } from '#blocks/recordScreen'
import { customerFields, customerIn } from '#business/companies/customerRecord'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: customerFields(),
      load: '/company/companyInfo/ajax/loadCompanyInfo',
      take: customerIn,
      save: '/company/companyInfo/ajax/updateCustomer',
    })
  },
})
