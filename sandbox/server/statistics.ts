// Figures that the home menus show.
import type { World } from '../world'
import { feeOf, feeOrders, isRewash } from '../world/fees'
import { earned } from '../world/makeSalaries'
import { cents } from '../world/money'
import type { WorkOrder } from '../world/newWorkOrder'

/** What orders came to on a day and in this month, and for a piece on average. */
function sum(world: World, rows: { date: string; amount: number; pieces: number }[], ago = 1) {
  const day = world.calendar.day(ago)
  const month = world.calendar.day().slice(0, 7)
  const inMonth = rows.filter((row) => row.date.startsWith(month))
  const total = (list: typeof rows) => cents(list.reduce((result, row) => result + row.amount, 0))
  const pieces = inMonth.reduce((result, row) => result + row.pieces, 0)
  return {
    todayIncome: total(rows.filter((row) => row.date.startsWith(day))),
    monthIncome: total(inMonth),
    avgPrice: cents(total(inMonth) / (pieces || 1)),
  }
}

/** The washing fees of those orders that bills count. "Today" is yesterday on most menus; customers see the day itself. */
export function feesOf(world: World, concerns: (order: WorkOrder) => boolean, ago?: number) {
  const rows = world.cusRefs.rows
    .flatMap((terms) => feeOrders(world, terms, { startDate: '', endDate: '' }))
    .filter(concerns)
    .map((order) => ({
      date: order.orderDate,
      amount: feeOf(world, order),
      pieces: isRewash(order) ? 0 : order.totalQty,
    }))
  return sum(world, rows, ago)
}

/** What a person has earned at a company. */
export const earningsOf = (world: World, comId: number, staffId: number) =>
  sum(
    world,
    earned(world, comId, staffId, { startDate: '', endDate: '' }).map(({ order, amount }) => ({
      date: order.orderDate,
      amount,
      pieces: 0,
    })),
  )

/** The customers that a washing company owes clean linen. */
export const owedCustomers = (world: World, comId: number): number[] => {
  const owed = world.products.where(
    (each) => each.comId === comId && each.state === 1 && each.oweCount > 0,
  )
  return [...new Set(owed.map(({ cusComId }) => cusComId))]
}

/** A company's work orders that still wait for an approval. */
export const waitingOrders = (world: World, comId: number): WorkOrder[] =>
  world.submits
    .where((submit) => submit.checkState === 0)
    .map((submit) => world.workOrders.get(submit.orderId)!)
    .filter((order) => order.comId === comId && order.state === 1)
