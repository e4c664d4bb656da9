// Changes a customer and the terms agreed with it.
import { RecordForm } from '#blocks/recordScreen'
import {
  type Customer,
  customerFields,
  customerIn,
  withoutTerms,
} from '#business/companies/customerRecord'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const form: RecordForm<Customer> = new RecordForm<Customer>({
      fields: customerFields(),
      load: '/company/companyInfo/ajax/loadCompanyInfo',
      take: customerIn,
      save: '/company/companyInfo/ajax/updateCustomer',
      // Handed over as a function because `form` is still unassigned while these options are
      // built; it must not run before the constructor has returned.
      more: () => withoutTerms(form),
    })
  },
})
