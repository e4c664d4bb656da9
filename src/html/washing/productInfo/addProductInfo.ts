// A new kind of linen for one customer.
import { RecordForm } from '#blocks/recordScreen'
import { customerProductFields } from '#business/products/forms'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: customerProductFields(),
      save: '/washing/productInfo/ajax/saveProductInfo',
    })
  },
})
