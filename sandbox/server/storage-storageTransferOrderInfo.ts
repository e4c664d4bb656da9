// /storage/storageTransferOrderInfo/…: linen that moves between the storages of a company.

import { newestFirst } from '../world/table'
import {
  bookTransferIn,
  cancelTransfer,
  planTransfer,
  sendOut,
  type Transfer,
} from '../world/transfers'
import { type Calls, ok, page, type Request, refuse, save } from './call'

/**
 * Lets a company plan transfers of linen between its own storages, then send them out, book them
 * in or cancel them. A transfer is saved first, sent out while its `orderState` is 0 and booked in
 * while it is 1. Calls on existing transfers go through `own`, which keeps those in state 1 whose
 * sending storage belongs to the staff member's company, so the id of another company's transfer
 * is refused like an unknown one. The steps themselves are carried out by world/transfers.
 */
const own = ({ staff, world }: Request): Transfer[] =>
  world.transfers.where(
    ({ outStorageId, state }) =>
      state === 1 && world.storages.get(outStorageId)?.comId === staff.comId,
  )

const find = (request: Request): Transfer | undefined => {
  const { params } = request
  // With neither form of the id, `Number(undefined)` gives NaN, which equals no id, so the caller
  // answers with its refusal.
  const id = Number(params.text('id') || params.list('id')[0])
  return own(request).find((each) => each.id === id)
}

const missing = () => refuse('调拨单不存在！')

const path = '/storage/storageTransferOrderInfo/'

export const storageTransferOrderInfo: Calls = {
  [`${path}loadStorageTransferOrderInfoList`]: (request) => {
    const { params } = request
    // 0 is a real state to filter by, so a missing parameter has to become undefined and not a
    // number.
    const state = params.has('orderState') ? params.number('orderState') : undefined
    const found = own(request).filter(
      ({ orderState }) => state === undefined || orderState === state,
    )
    return ok(page(newestFirst(found), params))
  },

  [`${path}loadStorageTransferOrderInfo`]: (request) => {
    const transfer = find(request)
    return transfer ? ok(transfer) : missing()
  },

  [`${path}saveStorageTransferOrderInfo`]: save(({ params, staff, world }) => {
    const storage = (name: string) => {
      const found = world.storages.get(params.text(name))
      return found?.comId === staff.comId && found.state === 1 ? found : undefined
    }
    const [out, into] = [storage('outStorageId'), storage('inStorageId')]
    if (!out || !into) return refuse('请选择仓库！')
    if (out === into) return refuse('调出和调入仓库不能相同！')
    const lines = []
    // Lines are read by index up to the first one without a productId: of [0], [1] and [3], the
    // first two are taken.
    for (let index = 0; ; index++) {
      const field = (name: string) => `storageTransferOrderDetailList[${index}].${name}`
      if (!params.has(field('productId'))) break
      const product = world.companyProducts.get(params.text(field('productId')))
      const qty = params.number(field('qty'))
      if (product?.comId !== staff.comId) return refuse('请选择品类！')
      if (qty <= 0) return refuse(`请填写${product.productName}的数量！`)
      const { comProductId: refProductId, productName } = product
      lines.push({ refProductId, productName, qty })
    }
    if (!lines.length) return refuse('请选择品类！')
    // Planned only after both storages and all lines have passed, so a refused request leaves no
    // transfer behind.
    return ok(planTransfer(world, out, into, lines, { note: params.text('note') }))
  }),

  [`${path}updateOrderState`]: save((request) => {
    const transfer = find(request)
    if (!transfer) return missing()
    // The one step allowed here is from 0 to 1; booking in has its own call.
    if (transfer.orderState !== 0 || request.params.number('orderState') !== 1) {
      return refuse(`调拨单${transfer.orderStateName}，不能调出！`)
    }
    // An answer from `sendOut` is the product that the storage has too little of.
    const short = sendOut(request.world, transfer)
    return short ? refuse(`${short.productName}库存不足！`) : ok()
  }),

  [`${path}updateState`]: save((request) => {
    const transfer = find(request)
    if (!transfer) return missing()
    return cancelTransfer(request.world, transfer) ? ok() : refuse('已经入库，不能删除！')
  }),

  '/storage/productInOrder/ajax/saveFromTransferOrder': save((request) => {
    const transfer = find(request)
    if (!transfer) return missing()
    const { orderState, orderStateName } = transfer
    if (orderState !== 1) return refuse(`调拨单${orderStateName}，不能入库！`)
    return ok(bookTransferIn(request.world, request.staff, transfer))
  }),
}
