// /report/dayWashingReport/… and the table beside it: how much of the linen in use comes back to be washed each day.
import { isRewash } from '../world/fees'
import type { WorkOrder } from '../world/newWorkOrder'
import { wholeMonth } from '../world/sampleStatements'
import { type Calls, ok, type Request } from './call'
import { byKind, countedOrders, pieces } from './report-production'

/** Pieces with chips that customers of the company have, or one of them; all kinds or one. */
const supplied = ({ params, staff, world }: Request, kind?: number) =>
  world.chips.where(
    ({ cusComId, productId }) =>
      (params.has('cusComId')
        ? cusComId === params.number('cusComId')
        : world.cusRefs.find((each) => each.comId === staff.comId && each.cusComId === cusComId) !==
          undefined) &&
      (kind === undefined || productId === kind),
  ).length

/**
 * Orders counted by hand are left out because supplied counts only pieces with chips, and the two
 * are divided by each other.
 */
const isNew = (order: WorkOrder) =>
  order.orderType === 0 && order.sourceType !== 0 && !isRewash(order)

const daysIn = (month: string) => Number(wholeMonth(month).endDate.slice(8))

/**
 * Both ends count: 2024-03-01 to 2024-03-03 lie two days apart and give 3.
 */
const daysBetween = (from: string, to: string) =>
  Math.round((Date.parse(to) - Date.parse(from)) / 86_400_000) + 1

/**
 * The average share per day, in percent: 1500 pieces collected in 30 days out of 500 supplied give
 * 10. With nothing supplied it is 0, which avoids dividing by zero.
 */
function rateOf(request: Request, orders: WorkOrder[], days: number) {
  const all = supplied(request)
  const collected = byKind(orders).reduce((sum, [, lines]) => sum + pieces(lines, isNew), 0)
  return all ? (collected / all / days) * 100 : 0
}

export const exchangeReports: Calls = {
  '/report/dayWashingReport/loadDayReportList': (request) => {
    const { params, world } = request
    const today = world.calendar.day()
    const isYear = params.text('dateType') === '2'
    const asked = params.text('dateValue') || today.slice(0, isYear ? 4 : 7)
    // countedOrders only sets a lower bound, and only when no period is sent, so the prefix cuts
    // off what lies outside the year or month asked for.
    const all = countedOrders(request, asked).filter(({ orderDate }) => orderDate.startsWith(asked))
    const notes = Array.from(
      { length: isYear ? 12 : daysIn(asked) },
      (_, index) => `${asked}-${String(index + 1).padStart(2, '0')}`,
    )
    // A year starts with the first month that has orders. Without orders this is Infinity, and no
    // month passes the filter.
    const first = Math.min(...all.map(({ orderDate }) => Number(orderDate.slice(5, 7))))
    // A shorter text sorts before a longer one that begins with it, so 2024-05 stays on 2024-05-17
    // while later months go.
    const points = notes
      .filter((note) => note <= today && (!isYear || Number(note.slice(5)) >= first))
      .map((note) => ({
        note,
        dayExchangeRate: rateOf(
          request,
          all.filter(({ orderDate }) => orderDate.startsWith(note)),
          isYear ? daysIn(note) : 1,
        ),
      }))
    const cusComInfo = world.companies.get(params.text('cusComId'))
    return ok(points, { extra: { cusComInfo } })
  },

  '/report/ajax/countCustomerExhangeRate': (request) => {
    const { params } = request
    const daycnt = daysBetween(params.text('startDate'), params.text('endDate'))
    const rows = byKind(countedOrders(request, '')).flatMap(([kind, lines]) => {
      // This can be 0, which makes exchange_rate Infinity or NaN, but such a row is dropped below.
      const total_qty = supplied(request, kind)
      const cnt = pieces(lines, isNew)
      const exchange_rate = (cnt / total_qty / daycnt) * 100
      const { productName: product_name } = lines[0]!
      return total_qty
        ? [{ product_name, total_qty, deduct_qty: 0, cnt, daycnt, exchange_rate }]
        : []
    })
    return ok(rows)
  },
}
