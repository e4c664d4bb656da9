// /washing/productInfo/…: the products of a customer, at the prices agreed with it.
import { sortByCustomer } from '../world/collecting'
import type { Chip } from '../world/linen'
import { groupBy } from '../world/table'
import { type Calls, ok, page } from './call'

export const productInfo: Calls = {
  '/washing/productInfo/ajax/loadProductInfoList': ({ params, staff, world }) => {
    const products = world.products
      .where(
        (product) =>
          product.state === 1 &&
          // A customer's other washing companies have their own.
          [product.comId, product.cusComId].includes(staff.comId) &&
          product.cusComId === params.number('cusComId') &&
          product.cusDeptId === params.number('cusDeptId') &&
          (!params.has('workType') || product.workType === params.number('workType')),
      )
      .sort((a, b) => a.sort - b.sort)
    return ok(page(products, params))
  },

  '/washing/productInfo/ajax/updateSort': ({ params, world }) => {
    for (const [sort, id] of params.list('productId').entries()) {
      const product = world.products.get(id)
      if (product) product.sort = sort
    }
    return ok()
  },

  '/washing/productInfo/ajax/findCusAndProductByChipCode': ({ params, world }) => {
    const { inUse, taken } = sortByCustomer(world, params.split('chipCode'))
    const kinds = (chips: Chip[]) =>
      [...groupBy(chips, (chip) => chip.productId)].map(([id, pile]) => ({
        productName: world.companyProducts.get(id)?.productName ?? '未知',
        qty: pile.length,
      }))
    const owners = groupBy(taken, (chip) => `${chip.cusComId} ${chip.cusDeptId}`)
    return ok(
      [...inUse].map(([cusComId, chips]) => ({
        cusInfo: cusComId
          ? { cusComId, cusComName: world.companies.get(cusComId)!.comName }
          : { cusComName: '' },
        productList: kinds(chips),
      })),
      {
        hasInQty: taken.length,
        hasGetProductList: [...owners.values()].flatMap((chips) =>
          kinds(chips).map((kind) => ({
            cusComName: world.companies.get(chips[0]!.cusComId)?.comName ?? '',
            cusDeptName: world.depts.get(chips[0]!.cusDeptId)?.deptName ?? '',
            ...kind,
          })),
        ),
      },
    )
  },
}
