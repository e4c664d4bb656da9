// A new kind of linen.
import { RecordForm } from '#blocks/recordScreen'
import { companyProductFields } from '#business/products/forms'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // No `load` is passed, unlike in the form for editing: there is no stored record yet to fill
    // the fields from.
    new RecordForm({
      fields: companyProductFields(),
      save: '/washing/companyProductInfo/ajax/saveProductInfo',
    })
  },
})
