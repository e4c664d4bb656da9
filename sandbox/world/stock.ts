// What orders do to the linen: where each piece lies, and how many a customer is still owed.
import type { World } from './index'
import type { WorkOrder } from './work'

export const chipsOf = (world: World, chipCodes: string[]) =>
  chipCodes.map((code) => world.chips.get(code)!)

/** A collection adds to what the customer is owed, a delivery takes from it; `by` -1 undoes either. */
export function countOwed(world: World, order: WorkOrder, by: 1 | -1 = 1) {
  for (const { productId, getCount } of order.workOrderDetailList) {
    const product = world.products.get(productId)
    if (product) product.oweCount += (order.orderType === 0 ? getCount : -getCount) * by
  }
}

/** Pieces that are still where the order brought them go back. What has been washed meanwhile stays where it is. */
export function cancelOrder(world: World, order: WorkOrder) {
  order.state = 3
  countOwed(world, order, -1)
  const [from, to] =
    order.orderType === 0 ? (['washing', 'customer'] as const) : (['under way', 'storage'] as const)
  for (const chip of chipsOf(world, order.chipCodes)) {
    if (chip.place !== from) continue
    Object.assign(chip, { place: to, atComId: to === 'storage' ? order.comId : order.cusComId })
  }
}
