// Whether an order is there that went out without an answer. Its packs tell it apart from all others, also from those
// that somebody else has put one of them on meanwhile.

import type { AnyPackOrder } from '#business/dispatch'
import { ajax, isCode, isOk, type ListPage, rowsOf } from '#runtime'
import { kindsOf, type Pack, piecesIn } from './packRows'
import type { PackedOrder } from './packSource'

const kinds = {
  out: {
    list: '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList',
    // A driver may have been fast.
    tabs: [{ outState: 0 }, { outState: 1 }],
    one: '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfo',
  },
  repair: {
    list: '/washing/workRepairOrderInfo/ajax/loadWorkRepairOrderInfoList',
    tabs: [{}],
    one: '/washing/workRepairOrderInfo/ajax/loadWorkRepairOrderInfo',
  },
}
export type OrderKind = keyof typeof kinds

/** Its number, or false when it isn't stored. Nothing while nobody knows: the server doesn't answer, or refuses to. */
export async function findOrder(
  kind: OrderKind,
  { cusComId, cusDeptId, packs }: PackedOrder,
  tellFailure: () => unknown = () => {},
): Promise<number | false | undefined> {
  const { list, tabs, one } = kinds[kind]
  const ask = async <T>(url: string, data: object): Promise<T | undefined> => {
    const answer = await ajax<T>({ url, data, tellFailure })
    if (isOk(answer)) return answer?.data
    if (answer) tellFailure()
    return undefined
  }
  const isAlike = (order: AnyPackOrder) =>
    isCode(order.totalQty, piecesIn(packs)) &&
    (Number(order.cusDeptId) || 0) === (Number(cusDeptId) || 0)
  for (const tab of tabs) {
    const page = await ask<ListPage<AnyPackOrder>>(list, {
      ...tab,
      cusComId,
      page: 1,
      pageSize: 20,
    })
    if (!page) return undefined
    for (const { id } of rowsOf(page).filter(isAlike)) {
      const order = await ask<AnyPackOrder>(one, { id })
      if (!order) return undefined
      if (holds(order, packs)) return id
    }
  }
  return false
}

function holds(order: AnyPackOrder, packs: Pack[]): boolean {
  const { workOutOrderDetailList, workRepairOrderChipRefList, workRepairOrderDetailList } = order
  const lines = workOutOrderDetailList ?? workRepairOrderChipRefList
  if (lines) {
    const ids = new Set(lines.map(({ checkOrderId }) => String(checkOrderId)))
    return packs.every(({ id }) => ids.has(String(id)))
  }
  // Not every server names the packs of an order that tops up.
  const amounts = new Map(workRepairOrderDetailList?.map((line) => [String(line.productId), line]))
  return kindsOf(packs).every(({ productId, qty }) =>
    isCode(amounts.get(String(productId))?.qty, qty),
  )
}
