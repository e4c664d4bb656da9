// /washing/productInfo/…: the products of a customer, at the prices agreed with it.
import { type Calls, ok, page } from './call'

export const productInfo: Calls = {
  '/washing/productInfo/ajax/loadProductInfoList': ({ params, world }) => {
    const products = world.products
      .where(
        (product) =>
          product.state === 1 &&
          product.cusComId === params.number('cusComId') &&
          product.cusDeptId === params.number('cusDeptId') &&
          (!params.has('workType') || product.workType === params.number('workType')),
      )
      .sort((a, b) => a.sort - b.sort)
    return ok(page(products, params))
  },
}
