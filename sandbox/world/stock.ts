// What orders do to the linen: where each piece lies, and how many a customer is still owed.

import { type Chip, productFor } from './linen'
import type { WorkOrder } from './newWorkOrder'
import type { World } from './world'

export const chipsOf = (world: World, chipCodes: string[]) =>
  chipCodes.map((code) => world.chips.get(code)!)

/** A collection adds to what the customer is owed, a delivery takes from it; `by` -1 undoes either. */
export function countOwed(world: World, order: WorkOrder, by: 1 | -1 = 1) {
  if (order.isFeeOnly) return
  for (const { productId, getCount } of order.workOrderDetailList) {
    const product = world.products.get(productId)
    if (product) product.oweCount += (order.orderType === 0 ? getCount : -getCount) * by
  }
}

/**
 * Pieces lie at the laundry from now on. Their customers are owed those, too, that no collection has brought, like one that
 * had gone missing.
 */
export function bringIn(world: World, comId: number, chips: Chip[], place: 'washing' | 'storage') {
  for (const chip of chips) {
    const isNews = chip.place === 'customer' || chip.place === 'under way'
    const product = isNews && productFor(world, chip, chip.productId)
    if (product) product.oweCount++
    Object.assign(chip, { place, atComId: comId })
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

/**
 * A delivery has arrived: what was read there is there, the rest is lost. Without any pieces read everything is
 * believed to be there. What turns up later is confirmed once more, and joins what has been there. Answers how many
 * are still lost.
 */
export function deliver(world: World, order: WorkOrder, readCodes: string[]): number {
  const before = order.orderState === 1 ? (order.readCodes ?? order.chipCodes) : []
  const now = readCodes.length ? readCodes.map((code) => code.toUpperCase()) : order.chipCodes
  const isHere = new Set([...before, ...now])
  // What came earlier may have left for the laundry meanwhile.
  const isNews = new Set(now.filter((code) => !before.includes(code)))
  const sent = chipsOf(world, order.chipCodes)
  for (const chip of sent) {
    if (isNews.has(chip.chipCode))
      Object.assign(chip, { place: 'customer', atComId: order.cusComId })
  }
  const arrived = sent.filter((chip) => isHere.has(chip.chipCode))
  for (const line of order.workOrderDetailList) {
    line.realCount = sent.length
      ? arrived.filter((chip) => chip.productId === line.refProductId).length
      : line.getCount
  }
  const lost = sent.length - arrived.length
  const realQty = order.totalQty - lost
  Object.assign(order, { orderState: 1, orderStateName: '已送达', realQty, readCodes: [...isHere] })
  return lost
}
