// Packs are put on an order for a customer: to be delivered to it, or to top up its linen.
import type { WorkCheckOrder } from '#business/chips'
import type { WorkOutOrderInfo, WorkRepairOrderInfo } from '#business/dispatch'
import type { ProductInfo } from '#business/products'
import { now } from './calendar'
import type { People, Person } from './people'
import { groupBy, type Table } from './table'

/** A pack with its pieces. */
export type Pack = WorkCheckOrder & { chipCodes: string[] }

/** A dispatch order; with the one that it was merged into, if it was. Its state is 2 then. */
export type OutOrder = WorkOutOrderInfo & { mergeToOrderId?: number }

export interface Dispatching {
  packs: Table<Pack, 'id'>
  outOrders: Table<OutOrder, 'id'>
  repairOrders: Table<WorkRepairOrderInfo, 'id'>
}

type Owner = Pick<ProductInfo, 'cusComId' | 'cusDeptId'>
type Store = Pick<People, 'companies' | 'depts'> & Dispatching

const piecesIn = (packs: Pack[]) => packs.reduce((sum, { totalQty }) => sum + totalQty, 0)

function newOrder(world: Store, staff: Person, owner: Owner, packs: Pack[], createTime: string) {
  for (const pack of packs) pack.orderState = 1
  const { comId, staffId: createUser, nickname } = staff
  return {
    ...({ comId, createUser, nickname, createTime, outState: 0, state: 1 } as const),
    ...owner,
    cusComName: world.companies.get(owner.cusComId)!.comName,
    cusDeptName: world.depts.get(owner.cusDeptId)?.deptName ?? '',
    totalQty: piecesIn(packs),
  }
}

export const dispatch = (
  world: Store,
  staff: Person,
  owner: Owner,
  packs: Pack[],
  createTime = now(),
): WorkOutOrderInfo =>
  world.outOrders.add({
    ...newOrder(world, staff, owner, packs, createTime),
    workOutOrderDetailList: packs.map(({ id, productId, productName, totalQty }) => ({
      productId,
      productName,
      checkOrderId: id,
      qty: totalQty,
    })),
  })

export const replenish = (
  world: Store,
  staff: Person,
  owner: Owner,
  packs: Pack[],
  createTime = now(),
): WorkRepairOrderInfo =>
  world.repairOrders.add({
    ...newOrder(world, staff, owner, packs, createTime),
    workRepairOrderDetailList: [...groupBy(packs, ({ productId }) => productId)]
      .sort(([a], [b]) => a - b)
      .map(([productId, pile]) => ({
        productId,
        productName: pile[0]!.productName,
        qty: piecesIn(pile),
      })),
    workRepairOrderChipRefList: packs.map(({ id }) => ({ checkOrderId: id })),
  })

const isReady = ({ state, outState }: WorkOutOrderInfo | WorkRepairOrderInfo) =>
  state === 1 && outState === 0

/** The packs that stand ready for customers: on an order, and still at the laundry. */
export function packsReady({ outOrders, repairOrders }: Dispatching): Set<number> {
  const packs = [
    ...outOrders.where(isReady).flatMap((order) => order.workOutOrderDetailList),
    ...repairOrders.where(isReady).flatMap((order) => order.workRepairOrderChipRefList),
  ]
  return new Set(packs.map(({ checkOrderId }) => checkOrderId))
}

/** What stands ready for a customer, of each company product. */
export function piecesReady(
  { outOrders, repairOrders }: Dispatching,
  owner: Owner,
): Map<number, number> {
  const isOwners = (order: WorkOutOrderInfo | WorkRepairOrderInfo) =>
    isReady(order) && order.cusComId === owner.cusComId && order.cusDeptId === owner.cusDeptId
  const lines = [
    ...outOrders.where(isOwners).flatMap((order) => order.workOutOrderDetailList),
    ...repairOrders.where(isOwners).flatMap((order) => order.workRepairOrderDetailList),
  ]
  const pieces = new Map<number, number>()
  for (const { productId, qty } of lines) pieces.set(productId, (pieces.get(productId) ?? 0) + qty)
  return pieces
}

/** Takes a pack off the order that it waits on. False when it has left with a driver. */
export function recall({ outOrders }: Dispatching, pack: Pack): boolean {
  const isIt = ({ checkOrderId }: { checkOrderId: number }) => checkOrderId === pack.id
  const order = outOrders.find((each) => isReady(each) && each.workOutOrderDetailList.some(isIt))
  if (!order) return false
  order.workOutOrderDetailList = order.workOutOrderDetailList.filter((line) => !isIt(line))
  order.totalQty -= pack.totalQty
  if (!order.workOutOrderDetailList.length) order.state = 3
  pack.orderState = 0
  return true
}

/** One order takes the place of several for the same customer, with all their packs. */
export function mergeOrders(world: Store, staff: Person, orders: OutOrder[]): OutOrder {
  const packs = orders
    .flatMap((order) => order.workOutOrderDetailList)
    .map(({ checkOrderId }) => world.packs.get(checkOrderId)!)
  const { cusComId, cusDeptId } = orders[0]!
  const merged = dispatch(world, staff, { cusComId, cusDeptId }, packs)
  for (const order of orders) Object.assign(order, { state: 2, mergeToOrderId: merged.id })
  return merged
}

/** What hasn't left yet can be put on another order. */
export function deleteOrder(
  { packs }: Dispatching,
  order: OutOrder | WorkRepairOrderInfo,
  lines: { checkOrderId: number }[],
): void {
  order.state = 3
  if (order.outState === 1) return
  for (const { checkOrderId } of lines) packs.get(checkOrderId)!.orderState = 0
}
