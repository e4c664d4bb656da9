// The platform's templates of linen products.
import { listPicker } from '#blocks/picker'
import { type CompanyProductInfo, companyProductsIn, productRow } from '#business/products'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const { list } = listPicker<CompanyProductInfo>({
      id: ({ comProductId }) => comProductId,
      content: (product) => productRow(product),
      // The row's comProductId leaves as productId, and its price as costPrice. Unlike the other
      // values, oweCount isn't read from the row: it starts at 0 for whatever is chosen.
      answer: (product) => ({
        productId: product.comProductId,
        productName: product.productName,
        refSysProductId: product.refSysProductId,
        spec: product.spec,
        color: product.color,
        oweCount: 0,
        costPrice: product.price,
        salePrice: product.salePrice,
      }),
    })
    const call = '/washing/companyProductInfo/ajax/findTemplateProductList'
    // No filter is sent; companyProductsIn turns the answer into the rows of the list.
    list.load(call, {}, { read: companyProductsIn })
  },
})
