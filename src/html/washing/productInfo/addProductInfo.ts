// A new kind of linen for one customer.
import { RecordForm } from '#blocks/recordScreen'
import { customerProductFields } from '#business/products/forms'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { cusComId } = UrlParam.texts()
    new RecordForm({
      fields: customerProductFields(),
      save: '/washing/productInfo/ajax/saveProductInfo',
      repeats: { lookIn: `/html/washing/productInfo/listProductInfo.html?cusComId=${cusComId}` },
    })
  },
})
