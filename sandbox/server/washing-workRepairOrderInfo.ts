// /washing/workRepairOrderInfo/…: orders that top up what a customer has.
import { deleteOrder } from '../world/dispatching'
import { ask, type Calls, ok, page, type Request, refuse, save } from './call'
import { askedPackOrders } from './washing-workOutOrderInfo'

/**
 * Lists, shows and deletes replenishment orders. Showing and deleting share one lookup, which
 * finds an order only if it belongs to the person's company and is in state 1; anything else is
 * refused as missing. Deletion takes two requests: the first is answered with a question, the
 * second has to carry confirmFlag 1.
 */
function find({ params, staff, world }: Request) {
  const order = world.repairOrders.get(params.text('id'))
  return order?.comId === staff.comId && order.state === 1 ? order : undefined
}

export const workRepairOrderInfo: Calls = {
  '/washing/workRepairOrderInfo/ajax/loadWorkRepairOrderInfoList': (request) =>
    ok(page(askedPackOrders(request, request.world.repairOrders.rows), request.params)),

  '/washing/workRepairOrderInfo/ajax/loadWorkRepairOrderInfo': (request) => {
    const order = find(request)
    return order ? ok(order) : refuse('补货单不存在！')
  },

  '/washing/workRepairOrderInfo/ajax/updateState': save((request) => {
    const order = find(request)
    if (!order) return refuse('补货单不存在！')
    // The same list gives the number in the question and the packs that are handed over for
    // release.
    const packs = order.workRepairOrderChipRefList
    // The question comes before any change, so whoever doesn't confirm leaves the order as it was.
    if (request.params.number('confirmFlag') !== 1) {
      return ask(`${packs.length}包布草会退回待配货，确定要删除吗？`)
    }
    deleteOrder(request.world, order, packs)
    return ok()
  }),
}
