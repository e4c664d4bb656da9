// Whether an order is there that went out without an answer. Its packs tell it apart from all others, also from those
// that somebody else has put one of them on meanwhile.

import type { WorkCheckOrder } from '#business/chips'
import { Refused } from '#business/chips/packs'
import type { AnyPackOrder } from '#business/dispatch'
import { type Answer, isCode, isOk, type ListPage, refusal, requestQuietly, rowsOf } from '#runtime'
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
const onePack = '/washing/workCheckOrder/ajax/loadWorkCheckOrder'

/** Its number, or false when it isn't stored. Nothing while the server doesn't answer. */
export async function findOrder(
  kind: OrderKind,
  { cusComId, cusDeptId, packs }: PackedOrder,
): Promise<number | false | undefined> {
  const { list, tabs, one } = kinds[kind]
  const ask = async <T>(url: string, data: object): Promise<Answer<T | null> | undefined> => {
    const answer = await requestQuietly<T | null>(url, data, { takesRefusals: true })
    if (typeof answer === 'string') return undefined
    if (!isOk(answer)) throw new Refused(refusal(answer))
    return answer
  }
  const isAlike = (order: AnyPackOrder) =>
    isCode(order.totalQty, piecesIn(packs)) &&
    (Number(order.cusDeptId) || 0) === (Number(cusDeptId) || 0)
  for (const tab of tabs) {
    const query = { ...tab, cusComId, page: 1, pageSize: 20 }
    const latest = await ask<ListPage<AnyPackOrder>>(list, query)
    if (!latest) return undefined
    for (const { id } of rowsOf(latest.data).filter(isAlike)) {
      const order = await ask<AnyPackOrder>(one, { id })
      if (!order) return undefined
      if (!order.data) continue
      const named = packsOn(order.data)
      if (named) {
        if (packs.every((pack) => named.has(String(pack.id)))) return id
      } else if (hasAmounts(order.data, packs)) {
        // A former order can have the same: packs that still wait are on none.
        const found = await Promise.all(
          packs.map((pack) => ask<WorkCheckOrder>(onePack, { id: pack.id })),
        )
        if (found.includes(undefined)) return undefined
        return found.every((pack) => isCode(pack?.data?.orderState, 1)) && id
      }
    }
  }
  return false
}

/** Not every server names the packs of an order that tops up. */
function packsOn(order: AnyPackOrder): Set<string> | undefined {
  const lines = order.workOutOrderDetailList ?? order.workRepairOrderChipRefList
  return lines && new Set(lines.map(({ checkOrderId }) => String(checkOrderId)))
}

function hasAmounts({ workRepairOrderDetailList }: AnyPackOrder, packs: Pack[]): boolean {
  const amounts = new Map(workRepairOrderDetailList?.map((line) => [String(line.productId), line]))
  return kindsOf(packs).every(({ productId, qty }) =>
    isCode(amounts.get(String(productId))?.qty, qty),
  )
}
