// What orders do to the linen: where each piece lies, and how many a customer is still owed.

import { charge } from './balances'
import { dropOldBill } from './billing'
import { now } from './calendar'
import { withRewash } from './fees'
import { type Chip, productFor } from './linen'
import { logEntry, type WorkOrder } from './newWorkOrder'
import { groupBy } from './table'
import type { World } from './world'

export const chipsOf = (world: World, chipCodes: string[]) =>
  chipCodes.map((code) => world.chips.get(code)!)

/** A collection adds to what the customer is owed, a delivery takes from it; `by` -1 undoes either. */
export function countOwed(world: World, order: WorkOrder, by: 1 | -1 = 1) {
  if (order.isFeeOnly) return
  const lines = withRewash(order).flatMap((each) => each.workOrderDetailList)
  for (const { productId, getCount } of lines) {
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

/**
 * Nobody pays for it any more, and pieces that are still where the order brought them go back. What has been washed
 * meanwhile stays where it is.
 */
export function cancelOrder(world: World, order: WorkOrder) {
  order.state = 3
  countOwed(world, order, -1)
  charge(world, order)
  dropOldBill(world, order)
  const [from, to] =
    order.orderType === 0 ? (['washing', 'customer'] as const) : (['under way', 'storage'] as const)
  for (const chip of chipsOf(world, order.chipCodes)) {
    if (chip.place !== from) continue
    Object.assign(chip, { place: to, atComId: to === 'storage' ? order.comId : order.cusComId })
  }
}

/**
 * A delivery has arrived: what was read there is there, the rest is lost. Without any pieces read everything is
 * believed to be there. What turns up later is confirmed once more, and joins what has been there.
 */
export function deliver(world: World, order: WorkOrder, readCodes: string[]): void {
  const before = order.readCodes ?? []
  const here = readCodes.length ? readCodes.map((code) => code.toUpperCase()) : order.chipCodes
  // What came earlier may have left for the laundry meanwhile.
  const news = new Set(here.filter((code) => !before.includes(code)))
  for (const chip of chipsOf(world, order.chipCodes)) {
    if (news.has(chip.chipCode)) Object.assign(chip, { place: 'customer', atComId: order.cusComId })
  }
  Object.assign(order, { orderState: 1, orderStateName: '已送达' })
  countAgain(world, order, here)
}

/** Adds pieces to those of an order that were found again. */
export function countAgain(world: World, order: WorkOrder, codes: string[]): void {
  const found = new Set([...(order.readCodes ?? []), ...codes])
  order.readCodes = [...found]
  const all = chipsOf(world, order.chipCodes)
  const here = all.filter(({ chipCode }) => found.has(chipCode))
  for (const line of order.workOrderDetailList) {
    line.realCount = all.length
      ? here.filter(({ productId }) => productId === line.refProductId).length
      : line.getCount
  }
  order.realQty = order.totalQty - (all.length - here.length)
}

/** Washed pieces are checked in: they have come in with the last collection that names them. */
export function countCollected(world: World, chips: Chip[]) {
  const collections = world.workOrders
    .where(
      ({ state, orderType, chipCodes }) => state === 1 && orderType === 0 && !!chipCodes.length,
    )
    .reverse()
  const codes = chips.map(({ chipCode }) => chipCode)
  const found = groupBy(codes, (code) => collections.find((each) => each.chipCodes.includes(code)))
  for (const [order, pile] of found) {
    const news = pile.filter((code) => !order?.readCodes?.includes(code))
    if (!order || !news.length) continue
    countAgain(world, order, news)
    order.logList.push(logEntry(now(), undefined, `洗净入库${news.length}件`))
  }
}
