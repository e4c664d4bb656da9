// /washing/workOrderInfo/… and what belongs to it: collections and deliveries, and who may change them.

import type { World } from '../world'
import { now } from '../world/calendar'
import { collect, sortByCustomer } from '../world/collecting'
import { lostPieces } from '../world/lostPieces'
import type { WorkOrder } from '../world/newWorkOrder'
import { asStaff, logEntry } from '../world/newWorkOrder'
import { termsOf } from '../world/people'
import { cancelOrder, deliver } from '../world/stock'
import { groupBy } from '../world/table'
import { type Answer, ask, type Calls, ok, page, refuse, save } from './call'
import { waitingOrders } from './statistics'
import { readMessage } from './sys-messageInfo'
import { askedOrders, findOrders, listOf, submitOf, withoutPieces } from './workOrders'

/**
 * Lists and shows work orders, books collections from the tags that were read, and compares
 * deliveries with their orders. Most of the calls first make sure that the order belongs to the
 * company of the person asking. Both ways of cancelling meet in one helper, which holds back paid
 * orders. A wish to change an order travels through its applyState: one call files it, another
 * grants or declines it, and both leave an entry in the order's log.
 */
const wholeOrder = (world: World, order: WorkOrder) => {
  const rec = submitOf(world, order.orderId)
  // Where no customer has confirmed anything there is nobody to find, and cusCheckStaff stays
  // undefined.
  const confirmer = world.people.get(rec?.cusCheckUserId)
  return ok(withoutPieces(order), {
    rec,
    cusRef: termsOf(world, order),
    cusCheckStaff: confirmer && asStaff(confirmer),
    extra: { deptInfo: world.depts.get(order.submitDeptId) },
  })
}

/** What its hotel has paid would be in no list any more. */
function cancel(world: World, order: WorkOrder): Answer {
  // Only an order that is itself to be paid is held back. One without needPay can be cancelled
  // whatever its payState says. The callers have already dealt with company and approval.
  if (order.needPay && order.payState) return refuse('工单已支付，不能取消！')
  cancelOrder(world, order)
  return ok()
}

export const workOrderInfo: Calls = {
  '/washing/workOrderInfo/ajax/loadWorkOrderInfoList': (request) => {
    const { params, world } = request
    return listOf(world, findOrders(request), params)
  },

  /** Of customers who pay each order; others pay by the month or in advance. */
  '/washing/workOrderInfo/ajax/loadUnpaidWorkOrderInfoList': ({ params, staff, world }) => {
    // Filtered by needPay alone, not by payState, so orders that have been paid stay in this list
    // as well.
    const unpaid = askedOrders(world, params).filter(
      ({ comId, needPay }) => comId === staff.comId && needPay,
    )
    return listOf(world, unpaid, params)
  },

  '/washing/workOrderInfo/ajax/countMyUnCheckWorkOrder': ({ staff, world }) =>
    ok(undefined, {
      uncheckWorkOrderCount: waitingOrders(world, staff.comId).length,
      unpaidWorkOrderCount: world.workOrders.where(
        ({ comId, orderId, state, needPay, payState }) =>
          comId === staff.comId &&
          state === 1 &&
          needPay === 1 &&
          payState === 0 &&
          // As the list that this figure leads to.
          !!submitOf(world, orderId)?.checkState,
      ).length,
    }),

  '/washing/workOrderInfo/ajax/loadLostChipWorkOrderInfoList': ({ params, staff, world }) => {
    // A number of 0 stands for no filter, for the product as well as for the person.
    const [productId, staffId] = [params.number('productId'), params.number('staffId')]
    const lost = lostPieces(world, staff.comId).filter(
      ({ chip }) => !productId || chip.productId === productId,
    )
    // Orders are matched as objects, not by number. This works only as long as lostPieces and
    // askedOrders hand out the same records.
    const concerned = new Set(lost.map(({ order }) => order))
    const short = askedOrders(world, params).filter(
      (order) =>
        concerned.has(order) &&
        (!staffId || order.assistList.some((each) => each.staffId === staffId)),
    )
    return listOf(world, short, params)
  },

  '/washing/workOrderInfo/ajax/updateState': save(({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    // The platform also cancels what is approved.
    const isPlatform = staff.superStaff === 1 && params.number('sys') === 1
    // Both the person's superStaff and the sys parameter are needed to act as the platform. Then
    // the company isn't compared, but the order must still be in state 1.
    const isKnown = order?.state === 1 && (isPlatform || order.comId === staff.comId)
    if (!isKnown) return refuse('工单不存在或已取消！')
    // Only an approval, 1, stands in the way. Orders that were rejected, are undecided or weren't
    // submitted can still be cancelled.
    const isApproved = submitOf(world, order.orderId)?.checkState === 1
    if (isApproved && !isPlatform) return refuse('工单已审批，不能取消！')
    return cancel(world, order)
  }),

  '/washing/workOrderInfo/ajax/saveChipWorkOrderInfo': save(({ params, staff, world }) => {
    const codes = params.split('tagList')
    // Sorts the codes into registered pieces grouped by customer, with 0 for those without an
    // owner, pieces already collected, and codes that the register doesn't know.
    const { inUse, taken, unknown } = sortByCustomer(world, codes)
    // An older form names only one customer, who owns whatever has no owner yet.
    const isOldForm = !params.has('cusComIds') && !params.has('newChipCusComId')
    const newOwner = params.number(isOldForm ? 'cusComId' : 'newChipCusComId')
    // The new owner is among the customers even if cusComIds leaves them out. A missing number
    // turns into 0, which the next line takes out again.
    const chosen = new Set([...params.split('cusComIds').map(Number), newOwner])
    chosen.delete(0)
    const customers = [...chosen].map((comId) => world.companies.get(comId)!)
    // Without a new owner the pieces that belong to nobody are left out of the collection.
    const withoutOwner = newOwner ? (inUse.get(0) ?? []) : []
    // Makes one entry for each customer and department, and each of them becomes an order of its
    // own. Pieces of customers who weren't chosen don't get into any entry.
    const collected = customers.flatMap((customer) => {
      const isNewOwner = customer.comId === newOwner
      const own = groupBy(inUse.get(customer.comId) ?? [], ({ cusDeptId }) => cusDeptId)
      // The chosen department gets what has no owner yet. All else stays with its own.
      const chosenDept = (isNewOwner && params.number('cusDeptId')) || [...own.keys()][0] || 0
      // Unknown codes go to the new owner alone; otherwise two chosen customers would both get
      // them.
      const newCodes = isNewOwner ? unknown : []
      const added = isNewOwner ? withoutOwner : []
      // A customer without any pieces still gets an entry, with an empty list. Without it, an
      // order that consists only of a note couldn't be written.
      if (added.length || newCodes.length || !own.size) {
        // Suppose department 3 has pieces a and b, and c has no owner. If department 5 was chosen,
        // the result is 3: a, b and 5: c. With no department chosen, c joins a and b in 3.
        own.set(chosenDept, [...(own.get(chosenDept) ?? []), ...added])
      }
      // The unknown codes are attached to one department only, or they would be collected once for
      // each of them.
      return [...own].map(([deptId, chips]) => ({
        customer,
        dept: world.depts.get(deptId),
        chips,
        newCodes: deptId === chosenDept ? newCodes : [],
      }))
    })
    // Each chosen customer yields at least one entry, so an empty list means that no customer was
    // chosen.
    if (!collected.length) return refuse('请选择客户！')
    // An empty collection passes only if no tags were sent and there is a note. If tags were read
    // but none of them can be collected, it is refused.
    const isEmpty = collected.every(({ chips, newCodes }) => !chips.length && !newCodes.length)
    if (isEmpty && (codes.length || !params.has('note'))) {
      return refuse('这些标签已全部回收，不能重复提交！')
    }
    const today = world.calendar.day()
    // Looks for a collection of the same company from the same customer, still in state 1 and
    // created today. The department plays no part in it.
    const again = customers.filter(({ comId }) =>
      world.workOrders.find(
        (order) =>
          order.comId === staff.comId &&
          order.cusComId === comId &&
          order.orderType === 0 &&
          order.state === 1 &&
          order.createTime.startsWith(today),
      ),
    )
    // Nothing has been stored up to here, so the client can send the same request again with
    // confirmFlag 1.
    if (again.length && params.number('confirmFlag') !== 1) {
      return ask(`${again.map(({ comName }) => comName).join('、')}今天已经有收货单。`)
    }
    const helpers = params.split('assistId').map((id) => world.people.get(id)!)
    const more = {
      note: params.text('note'),
      gps: params.text('gps'),
      orderImage: params.repeated('imgUrl').join(),
    }
    // The person who saves comes first, then the helpers; a record that occurs twice is kept once.
    const staffOfOrder = [...new Set([staff, ...helpers])]
    // All orders of this collection share the same staff, note, position and pictures.
    const orders = collected.map((each) => collect(world, { ...each, staff: staffOfOrder, more }))
    // The summary has a line for each detail of each order, so a product collected from two
    // departments appears twice.
    const stored = orders.flatMap(({ workOrderDetailList }) => workOrderDetailList)
    const summary = stored.map(({ productName, getCount }) => ({
      name: productName,
      cnt: getCount,
    }))
    // Besides the summary, the client learns which codes weren't in the register when they were
    // sorted, and which had already been collected.
    return ok(summary, {
      extra: {
        notStorageChipList: unknown.map((chipCode) => ({ chipCode })),
        hasGetChipCodeList: taken.map(({ chipCode }) => chipCode),
      },
    })
  }),

  '/washing/workOrderInfo/ajax/loadMainWorkOrderInfo': (request) => {
    const { params, staff, world } = request
    const order = world.workOrders.get(params.text('orderId'))
    // Platform staff may open orders of any company; for all others a foreign order looks like a
    // missing one.
    if (!order || (order.comId !== staff.comId && !staff.superStaff)) return refuse('工单不存在！')
    readMessage(request)
    // An order in state 3 is shown by itself, without its submission, terms and department.
    if (order.state === 3) return { state: 1, message: '', data: withoutPieces(order) }
    return wholeOrder(world, order)
  },

  /** The deliveries that brought these pieces where they are. */
  '/washing/workOrderInfo/ajax/loadByChipCodes': ({ params, staff, world }) => {
    // Codes are put in capitals before the comparison with those on the orders, and repeats fall
    // away.
    const read = new Set(params.split('codes').map((code) => code.toUpperCase()))
    const deliveries = world.workOrders
      .where((order) => order.comId === staff.comId && order.state === 1 && order.orderType === 1)
      .reverse()
    // The deliveries are in reverse order, so each code finds its latest one. Codes from the same
    // delivery meet in one entry of the Set, and those without any leave undefined, which is
    // removed next.
    const orders = new Set(
      [...read].map((code) => deliveries.find((order) => order.chipCodes.includes(code))),
    )
    orders.delete(undefined)
    const found = [...orders] as WorkOrder[]
    // Deliveries with orderState 0 come first. If the codes lead to orders 12 and 15 and only 15
    // has it, 15 is shown in full. If both have it, the client gets the two numbers to choose
    // from. If neither has it, the first one found is shown.
    const underWay = found.filter((order) => order.orderState === 0)
    const shown = underWay.length ? underWay : found.slice(0, 1)
    if (shown.length > 1) return { state: 1, data: shown.map(({ orderId }) => ({ orderId })) }
    return shown[0] ? wholeOrder(world, shown[0]) : ok()
  },

  '/washing/workOrderInfo/ajax/saveApply': save(({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (!order || order.comId !== staff.comId) return refuse('工单不存在！')
    // Only a request that is still open blocks a new one; after an answer, 2 or 3, another can be
    // filed.
    if (order.applyState === 1) return refuse('已经申请过修改，请等待审批！')
    const applyReason = params.text('applyReason')
    // The note is emptied so that the answer to an earlier request doesn't appear beside the new
    // one.
    Object.assign(order, { applyState: 1, applyReason, checkNote: '' })
    order.logList.push(logEntry(now(), staff, `申请修改工单：${applyReason}`))
    return ok()
  }),

  '/washing/workOrderInfo/ajax/saveEditCheck': save(({ params, staff, world }) => {
    const order = world.workOrders.get(params.number('orderId'))
    if (order?.applyState !== 1) return refuse('没有待审批的修改申请！')
    // Here 2 grants the request and anything else declines it, whereas 1 is the approving value
    // when a submission is decided. The granted state is what lets updateWorkOrderInfo correct an
    // order after its decision.
    const applyState = params.number('checkState') === 2 ? 2 : 3
    Object.assign(order, { applyState, checkNote: params.text('checkNote') })
    order.logList.push(logEntry(now(), staff, applyState === 2 ? '同意修改工单' : '不同意修改工单'))
    return ok()
  }),

  '/washing/workOrderInfo/ajax/updateSubmitState': save(({ params, staff, world }) => {
    const submit = world.submits.get(params.number('submitId'))
    const order = world.workOrders.get(submit?.orderId)
    if (!submit || order?.comId !== staff.comId) return refuse('工单还没有提交！')
    // Stricter than updateState, which still cancels after a rejection: here the submission must
    // be undecided.
    if (submit.checkState !== 0) return refuse('工单已审批，不能取消！')
    // Cancels the order behind the submission, not just the submission itself.
    return cancel(world, order)
  }),

  '/washing/workOrderLog/ajax/loadWorkOrderLogList': ({ params, world }) =>
    ok(page(world.workOrders.get(params.number('workOrderId'))?.logList ?? [], params)),

  /** Names the pieces that one order lacks; of several it only counts them. */
  '/storage/productChipWashingLog/ajax/checkLostChips': save(({ params, staff, world }) => {
    const found = params.split('workOrderId').map((id) => world.workOrders.get(id))
    // An unknown number fails the company check as well, so one wrong order stops the delivery of
    // all before anything is stored.
    if (!found.length || found.some((order) => order?.comId !== staff.comId)) {
      return refuse('没有找到工单！')
    }
    const orders = found as WorkOrder[]
    const read = params.split('chipIds')
    // Each order is given the whole list of codes that were read, as the request doesn't say which
    // piece belongs to which order.
    for (const order of orders) {
      // Comes first because the log entry quotes realQty and the comparison below uses readCodes,
      // both taken from the order after its delivery.
      deliver(world, order, read)
      // New pictures are added behind the earlier ones. Empty parts are filtered out, or the list
      // would begin or end with a stray comma.
      order.orderImage = [order.orderImage, params.text('imgUrl')].filter(Boolean).join()
      const note = `工单送达，共${order.realQty}件 ${params.text('note')}`.trim()
      order.logList.push(logEntry(now(), staff, note, { gps: params.text('gps') }))
    }
    const lost = orders.map(({ orderId, chipCodes, readCodes }) => {
      // If an order has no readCodes, all its pieces count as missing.
      const missing = chipCodes.filter((code) => !readCodes?.includes(code))
      return [orderId, missing] as const
    })
    // The form of the answer depends on the number of orders: a plain list of codes for one,
    // counts by order number for several, such as 2 for order 31 and 0 for order 32.
    if (lost.length === 1) return ok(lost[0]![1])
    return ok(Object.fromEntries(lost.map(([orderId, missing]) => [orderId, missing.length])))
  }),
}
