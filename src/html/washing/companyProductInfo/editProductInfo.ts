// Changes a kind of linen, with its prices.
import { RecordForm } from '#blocks/recordScreen'
import type { CompanyProductInfo } from '#business/products'
import { companyProductFields } from '#business/products/forms'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<CompanyProductInfo>({
      fields: companyProductFields(),
      load: '/washing/companyProductInfo/ajax/loadProductInfo',
      // The call that stores it calls the washing price so; answers may not.
      take: ({ data }) => ({ ...data, price: data.price ?? data.washingPrice }),
      save: '/washing/companyProductInfo/ajax/updateProductInfo',
    })
  },
})
