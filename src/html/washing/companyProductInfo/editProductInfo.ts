// Changes a kind of linen, with its prices.
import { RecordForm } from '#blocks/recordScreen'
import { companyProductFields } from '#business/products/forms'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: companyProductFields(),
      load: '/washing/companyProductInfo/ajax/loadProductInfo',
      save: '/washing/companyProductInfo/ajax/updateProductInfo',
    })
  },
})
