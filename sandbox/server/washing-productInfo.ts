// /washing/productInfo/…: the products of a customer, at the prices agreed with it.
import type { ProductInfo } from '#business/products'
import type { World } from '../world'
import { sortByCustomer } from '../world/collecting'
import { piecesReady } from '../world/dispatching'
import type { Chip } from '../world/linen'
import { groupBy } from '../world/table'
import { type Calls, ok, page, save } from './call'

/** What the packer sees of a product: what the customer has of it, what it is owed, and what is still to be packed. */
function toDispatch({ chips }: World, product: ProductInfo, ready: Map<number, number>) {
  const { cusComId, cusDeptId, refProductId, oweCount, deductQty } = product
  // Chips carry the id of the company product, so they are compared with refProductId and not with
  // the customer product's own productId.
  const owned = chips.where(
    (chip) =>
      chip.state === 1 &&
      chip.cusComId === cusComId &&
      chip.cusDeptId === cusDeptId &&
      chip.productId === refProductId,
  )
  // A product without an entry in ready has no pieces waiting and counts as 0.
  const outedQty = ready.get(refProductId) ?? 0
  // What is owed, less deductQty and what is ready, but not below 0: owed 30, deductQty 5 and 10
  // ready suggest 15, while 28 ready give 0 instead of -3.
  const commendQty = Math.max(0, oweCount - deductQty - outedQty)
  return { ...product, contractQty: owned.length, outedQty, commendQty, qty: 0 }
}

export const productInfo: Calls = {
  '/washing/productInfo/ajax/loadProductInfoList': ({ params, staff, world }) => {
    // Both sides of an agreement use this list, so the staff's company may be the product's comId
    // or its cusComId. A request without workType gets products of every work type.
    const products = world.products
      .where(
        (product) =>
          product.state === 1 &&
          // A customer's other washing companies have their own.
          [product.comId, product.cusComId].includes(staff.comId) &&
          product.cusComId === params.number('cusComId') &&
          (product.cusDeptId === params.number('cusDeptId') ||
            // Of its own linen a customer can ask for that of all departments.
            (product.cusComId === staff.comId && !params.has('cusDeptId'))) &&
          (!params.has('workType') || product.workType === params.number('workType')),
      )
      .sort((a, b) => a.sort - b.sort)
    // The page is cut before toDispatch runs, so that chips are counted only for the products on
    // it.
    const found = page(products, params)
    if (params.number('forOut') !== 1) return ok(found)
    // Worked out once for the customer and department and shared by all rows, which look
    // themselves up in it by refProductId.
    const ready = piecesReady(world, {
      cusComId: params.number('cusComId'),
      cusDeptId: params.number('cusDeptId'),
    })
    return ok({ ...found, entities: found.entities.map((each) => toDispatch(world, each, ready)) })
  },

  '/washing/productInfo/ajax/updateSort': save(({ params, world }) => {
    // The index in the list is stored as sort, starting at 0. An unknown id is passed over and
    // leaves a gap in the numbers.
    for (const [sort, id] of params.list('productId').entries()) {
      const product = world.products.get(id)
      if (product) product.sort = sort
    }
    return ok()
  }),

  '/washing/productInfo/ajax/findCusAndProductByChipCode': ({ params, world }) => {
    // inUse comes already keyed by customer, whereas taken is a plain list that is grouped further
    // down by customer and department.
    const { inUse, taken } = sortByCustomer(world, params.split('chipCode'))
    // Turns chips into one row for each product with the number of its pieces: 4 chips of one
    // product and 2 of another give rows with qty 4 and 2. A product that isn't found is shown as
    // 未知.
    const kinds = (chips: Chip[]) =>
      [...groupBy(chips, (chip) => chip.productId)].map(([id, pile]) => ({
        productName: world.companyProducts.get(id)?.productName ?? '未知',
        qty: pile.length,
      }))
    // Both ids are joined into a text because a Map compares objects by identity. The space keeps
    // pairs apart: customer 12 with department 3 gives '12 3', customer 1 with department 23 gives
    // '1 23'.
    const owners = groupBy(taken, (chip) => `${chip.cusComId} ${chip.cusDeptId}`)
    // A customer id of 0 has no company to look up and gets an empty name. In hasGetProductList
    // the chips of a group share customer and department, so the first one is enough to name both.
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
