// /company/contractSendOrderInfo/…: lists of several delivery notes that a customer signs together.
import { now } from '../world/calendar'
import type { Note } from '../world/notes'
import { putOnList } from '../world/sendLists'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'
import { ownNote } from './contractOrders'

/**
 * An unknown id, a list of another company and a list whose state is not 1 all give undefined, so
 * callers answer them with the same refusal and do not reveal which it was.
 */
const find = ({ params, staff, world }: Request) => {
  const list = world.sendLists.get(params.text('id'))
  return list?.comId === staff.comId && list.state === 1 ? list : undefined
}

function load(request: Request): Answer {
  const list = find(request)
  if (!list) return refuse('发货清单不存在！')
  return ok(list, { extra: { cusInfo: request.world.companies.get(list.cusComId) } })
}

export const contractSendOrderInfo: Calls = {
  '/company/contractSendOrderInfo/loadContractSendOrderInfo': load,
  '/company/contractSendOrderInfo/ajax/loadContractSendOrderInfo': load,

  '/company/contractSendOrderInfo/ajax/loadContractSendOrderInfoList': ({
    params,
    staff,
    world,
  }) => {
    // Reversed before paging, so that the first page begins with the end of the table.
    const lists = world.sendLists.where((each) => each.comId === staff.comId && each.state === 1)
    return ok(page(lists.reverse(), params))
  },

  '/company/contractSendOrderInfo/saveFromOrders': save((request) => {
    const { params, staff, world } = request
    const notes = params.split('outOrderIds').map((id) => ownNote(request, id))
    const [first] = notes
    // An empty selection has no first note. A note that `ownNote` did not find is undefined and so
    // fails the comparison of customers, wherever it stands in the selection. After this check
    // every entry is a note, on which the cast in the call of `putOnList` relies.
    if (!first || notes.some((note) => note?.cusComId !== first.cusComId)) {
      return refuse('请选择同一客户的出库单！')
    }
    const lines = params.rows('productId', 'qty', 'price').map(({ productId, qty, price }) => {
      // Name, spec and unit are copied into the line from the product; only quantity and price
      // come from the form. A row without a price gives a line without that field, not one with a
      // price of 0.
      const { comProductId, productName, spec, unit } = world.companyProducts.get(productId)!
      const told = { product_id: comProductId, productName, spec, unit, qty: Number(qty) }
      return price ? { ...told, price: Number(price) } : told
    })
    return ok(putOnList(world, staff, notes as Note[], lines))
  }),

  '/company/contractSendOrderInfo/ajax/updateContractSendOrderInfo': save((request) => {
    const list = find(request)
    if (!list) return refuse('发货清单不存在！')
    const { params } = request
    const dates = {
      deliveryDate: params.text('deliveryDate'),
      receiveDate: params.text('receiveDate'),
    }
    // This changes the stored list itself and answers with that same object. Customer and lines
    // stay as they were.
    return ok(Object.assign(list, dates, { orderNo: params.text('orderNo'), updateTime: now() }))
  }),
}
