// /storage/productInOrder/…: goods receipts, their products, and the chips that each has booked in.
import type { GoodsReceipt } from '../world/receipts'
import { undoReceipt } from '../world/receipts'
import { packed } from '../world/register'
import { newestFirst } from '../world/table'
import { type Answer, type Calls, ok, page, type Request, refuse } from './call'

/**
 * Lists goods receipts, tells their products and chips, and undoes a receipt. Requests for several
 * go through `find`, which filters and sorts before a page is cut; requests for one go through
 * `own`, which gives nothing for a receipt that is not the company's or no longer active. Receipts
 * are told without their chip codes, which can be asked for page by page.
 */
const missing = () => refuse('入库单不存在！')

const own = ({ params, staff, world }: Request): GoodsReceipt | undefined => {
  const receipt = world.receipts.get(params.text('inOrderId'))
  return receipt?.comId === staff.comId && receipt.state === 1 ? receipt : undefined
}

/** What was asked for, the newest first. */
function find({ params, staff, world }: Request): GoodsReceipt[] {
  // Both days count as part of the range, because only the first ten characters of `createTime`
  // are compared: a receipt made in the afternoon of the end date is still found.
  const [from, to] = [params.text('startDate'), params.text('endDate')]
  // A filter that the request leaves out lets every receipt pass; one that is there is compared as
  // a number.
  const is = (name: string, value: number) => !params.has(name) || params.number(name) === value
  return newestFirst(
    world.receipts.where(
      (each) =>
        each.comId === staff.comId &&
        each.state === 1 &&
        is('storageId', each.storageId) &&
        is('orderType', each.orderType) &&
        is('cusComId', each.cusComId) &&
        (!from || each.createTime.slice(0, 10) >= from) &&
        (!to || each.createTime.slice(0, 10) <= to),
    ),
  )
}

/**
 * The result is a copy without the codes, so the stored receipt keeps them for undoing.
 */
const withoutPieces = ({ chipCodes, ...receipt }: GoodsReceipt) => receipt

/** What came in, product by product. */
function listProducts(request: Request): Answer {
  const { params } = request
  const lines = find(request).flatMap(({ inOrderId, createTime, note, detailList }) =>
    detailList.map((line) => ({ ...line, inOrderId, createTime, note })),
  )
  // A product id of 0 means that no product was asked for, and the lines of all the found receipts
  // are told.
  const productId = params.number('productId')
  return ok(page(productId ? lines.filter((each) => each.productId === productId) : lines, params))
}

export const productInOrder: Calls = {
  '/storage/productInOrder/ajax/loadProductInOrderList': (request) => {
    // The page is cut first, so only the receipts on it are copied.
    const found = page(find(request), request.params)
    return ok({ ...found, entities: found.entities.map(withoutPieces) })
  },

  '/storage/productInOrder/ajax/loadProductInOrder': (request) => {
    const receipt = own(request)
    return receipt ? ok(withoutPieces(receipt)) : missing()
  },

  '/storage/productInOrder/ajax/updateState': (request) => {
    const { world } = request
    const receipt = own(request)
    if (!receipt) return missing()
    // These two types are refused before the chips are looked at, with a message of their own.
    if (receipt.orderType === 1 || receipt.orderType === 2) {
      return refuse('调拨或回收入库单不能删除！')
    }
    // The order matters: `undoReceipt` is called only if none of the chips is packed. If it fails
    // itself, the same refusal is given.
    return !packed(world, receipt.chipCodes).length && undoReceipt(world, receipt)
      ? ok()
      : refuse('入库的布草已经使用，不能删除！')
  },

  '/storage/productInOrderDetail/ajax/loadProductInOrderDetailList': listProducts,
  '/company/productInOrderDetail/ajax/loadProductInOrderDetailList': listProducts,

  '/storage/productChipDetail/ajax/loadProductChipDetailList': (request) => {
    const receipt = own(request)
    if (!receipt) return missing()
    // The spec comes from the first line only, and is empty for a receipt without lines.
    const [line] = receipt.detailList
    // Chips are numbered before paging, so the ids count through the whole receipt and do not
    // begin at 1 again on the next page.
    const chips = receipt.chipCodes.map((chipCode, index) => ({ chipId: index + 1, chipCode }))
    return ok(page(chips, request.params), {
      productName: receipt.productNames,
      skuName: line?.spec ?? '',
      productInOrder: withoutPieces(receipt),
    })
  },
}
