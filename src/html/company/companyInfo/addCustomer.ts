// A new customer, with the terms agreed with it.
import { RecordForm } from '#blocks/recordScreen'
import { customerFields } from '#business/companies/customerRecord'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: customerFields(),
      save: '/company/companyInfo/ajax/saveCustomer',
      savedText: '',
    })
  },
})
