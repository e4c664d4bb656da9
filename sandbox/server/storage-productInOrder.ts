// /storage/productInOrder/…: goods receipts, and the chips of the linen that each has booked in.
import { bookIn } from '../world/receipts'
import { distinct, productChosen, sortByProduct } from '../world/register'
import { type Calls, ok, page, refuse, save } from './call'

export const productInOrder: Calls = {
  '/storage/productInOrder/ajax/saveProductInOrderByProductId': save(({ params, staff, world }) => {
    const codes = sortByProduct(world, distinct(params.split('chipIds'))).unbooked
    if (!codes.length) return refuse('这些标签已经入库！')
    const product = productChosen(
      world,
      staff.comId,
      params.number('productId'),
      params.number('refSysProductId'),
    )
    if (!product) return refuse('请选择品类！')
    const own = world.storages.where(({ comId, state }) => comId === staff.comId && state === 1)
    // Who names none means the main one.
    const storage = params.has('storageId')
      ? own.find(({ storageId }) => storageId === params.number('storageId'))
      : own[0]
    if (!storage) return refuse('请选择仓库！')
    const { comProductId: productId, refSysProductId } = product
    const { storageId } = storage
    return ok(bookIn(world, staff, codes, { productId, refSysProductId, storageId }))
  }),

  '/storage/productInOrder/ajax/loadProductInOrderList': ({ params, staff, world }) =>
    ok(page(world.receipts.where(({ comId }) => comId === staff.comId).reverse(), params)),

  '/storage/productChipDetail/ajax/loadProductChipDetailList': ({ params, staff, world }) => {
    const receipt = world.receipts.get(params.text('inOrderId'))
    if (receipt?.comId !== staff.comId) return refuse('入库单不存在！')
    const { chipCodes, ...productInOrder } = receipt
    const { productName, spec: skuName } = world.companyProducts.get(receipt.productId)!
    const chips = chipCodes.map((chipCode, index) => ({ chipId: index + 1, chipCode }))
    return ok(page(chips, params), { productName, skuName, productInOrder })
  },
}
