// Changes the name of a maker's product; makers have no prices here.
import { RecordForm } from '#blocks/recordScreen'
import { companyProductFields } from '#business/products/forms'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: companyProductFields().filter(
        ({ name }) => name === 'comProductId' || name === 'productName',
      ),
      load: '/washing/companyProductInfo/ajax/loadProductInfo',
      save: '/washing/companyProductInfo/ajax/updateProductInfo',
    })
  },
})
