// A driver takes over the packs of a dispatch order: a delivery is under way.

import type { WorkOutOrderInfo } from '#business/dispatch'
import type { DeptInfo } from '#business/staff'
import { now } from './calendar'
import { customerProduct } from './linen'
import { newSubmit, newWorkOrder, type WorkOrder } from './newWorkOrder'
import { type Person, termsOf } from './people'
import { chipsOf, countOwed } from './stock'
import { groupBy } from './table'
import type { World } from './world'

/**
 * Turns a dispatch order into a work order: packs are grouped by product into lines, and their
 * chips are gathered. Once the work order is stored, the dispatch order is marked as out, the
 * chips move to the customer, and what is owed is counted.
 */
export function send(
  world: World,
  outOrder: WorkOutOrderInfo,
  staff: Person[],
  submitDept: DeptInfo,
): WorkOrder {
  const { comId, cusComId, cusDeptId, workOutOrderDetailList: packs } = outOrder
  const customer = world.companies.get(cusComId)!
  // Each pack must still be in `world.packs`, or this throws before anything is changed.
  const chipCodes = packs.flatMap(({ checkOrderId }) => world.packs.get(checkOrderId)!.chipCodes)
  // Two packs of one product, with 5 and 7 pieces, become one line of 12.
  const kinds = [...groupBy(packs, ({ productId }) => productId)]
  const order = world.workOrders.add(
    newWorkOrder({
      orderType: 1,
      washer: world.companies.get(comId)!,
      customer,
      dept: world.depts.get(cusDeptId),
      cusRef: termsOf(world, outOrder)!,
      submitDept,
      staff,
      createTime: now(),
      lines: kinds.map(([productId, pile]) => ({
        product: customerProduct(world, outOrder, productId),
        count: pile.reduce((sum, { qty }) => sum + qty, 0),
      })),
      chipCodes,
      paysOnline: customer === world.cast.payer,
    }),
  )
  outOrder.outState = 1
  // The chips already count as at the customer while they are on the road; `place` tells the
  // difference.
  for (const chip of chipsOf(world, chipCodes)) {
    Object.assign(chip, { place: 'under way', atComId: cusComId })
  }
  countOwed(world, order)
  world.submits.add(newSubmit(order, submitDept))
  return order
}
