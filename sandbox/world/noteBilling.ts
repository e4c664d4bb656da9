// The washing fee for what a delivery note has brought, as a work order.
import { now } from './calendar'
import { linesOf } from './deliveryNotes'
import { customerProduct } from './linen'
import { newSubmit, newWorkOrder, type WorkOrder } from './newWorkOrder'
import type { Note } from './notes'
import { type Person, termsOf } from './people'
import type { World } from './world'

export function billNote(world: World, staff: Person, note: Note): WorkOrder {
  const { comId, cusComId, cusDeptId } = note
  // The fee is handed to the company's first department of type 1, which therefore has to exist;
  // newSubmit takes the workAmount from its checkPrice.
  const submitDept = world.depts.find((each) => each.comId === comId && each.deptType === 1)!
  const lines = linesOf(world, note).map(({ productId, realQty: count }) => ({
    product: customerProduct(world, note, productId),
    count,
  }))
  // No chipCodes are given, so newWorkOrder treats the order as written by hand: sourceType 0 and
  // nothing scanned.
  const order = world.workOrders.add({
    ...newWorkOrder({
      orderType: 1,
      washer: world.companies.get(comId)!,
      customer: world.companies.get(cusComId)!,
      dept: world.depts.get(cusDeptId),
      cusRef: termsOf(world, note)!,
      submitDept,
      staff: [staff],
      createTime: now(),
      lines,
      paysOnline: cusComId === world.cast.payer.comId,
    }),
    note: `出库单${note.id}的洗涤费`,
    isFeeOnly: true,
  })
  // newWorkOrder starts with orderState 0 and realQty 0, but this linen has already come. The
  // submission follows `add` because it needs the orderId.
  Object.assign(order, { orderState: 1, orderStateName: '已送达', realQty: order.totalQty })
  world.submits.add(newSubmit(order, submitDept))
  note.feeFlag = 1
  return order
}
