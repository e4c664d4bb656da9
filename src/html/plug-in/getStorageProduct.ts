// The linen that lies in one storage.
import { listPicker } from '#blocks/picker'
import { type CompanyProductInfo, companyProductsIn, productRow } from '#business/products'
import { html } from '#kit'
import { inBrackets, initWindowReady, t, UrlParam } from '#runtime'

/**
 * The stock quantity comes with this call's rows in addition to the product's own data.
 */
type StorageProduct = CompanyProductInfo & { systemQty: number }

initWindowReady({
  plusReady() {
    const { list } = listPicker<StorageProduct>({
      id: ({ comProductId }) => comProductId,
      content: (product) => productRow(product),
      // A missing quantity is shown as 0 here, while the answer hands it over as it came.
      tag: ({ systemQty }) => html`${t('getStorageProduct.lblInv')}${inBrackets(systemQty ?? 0)}`,
      // The company's product number goes out under the name productId, so receivers must not take
      // it for another kind of product number.
      answer: (product) => ({
        productId: product.comProductId,
        productName: product.productName,
        workType: product.workType,
        color: product.color,
        spec: product.spec,
        unit: product.unit,
        refSysProductId: product.refSysProductId,
        systemQty: product.systemQty,
        costPrice: product.costPrice,
        salePrice: product.salePrice,
      }),
    })
    const { storageId } = UrlParam.texts()
    // One page of 1000 is requested and no further one, so this screen asks for nothing beyond the
    // first 1000 products.
    list.load(
      '/washing/companyProductInfo/ajax/loadStorageProductInfoList',
      { storageId, page: 1, pageSize: 1000 },
      { read: companyProductsIn },
    )
  },
})
