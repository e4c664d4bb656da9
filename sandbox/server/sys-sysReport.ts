// /sys/sysReport/…: what all companies have bought, washed and earned, as the platform sees it.
import type {
  CompanyDebt,
  DueInstalments,
  Instalments,
  MonthFees,
  MonthOrders,
  Period,
  Sales,
  WashedMonths,
} from '#business/platform/figures'
import type { FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import type { World } from '../world'
import { feeOf, feeOrders, isRewash } from '../world/fees'
import { cents } from '../world/money'
import type { WorkOrder } from '../world/newWorkOrder'
import { groupBy } from '../world/table'
import { type Calls, forAdministrators, ok, type Request } from './call'
import { isWithin } from './transactions'

/**
 * Works out the platform's figures anew for each call, for administrators only. One half starts
 * from `purchases` and sums supply orders and their instalments by period, due month or buyer; the
 * other starts from work orders and sums counts, pieces and fees by month. Totals go through
 * `sumOf`, which adds up one value of each row and hands the sum to `cents`. Instalments leave out
 * the plan with number 0, so their amounts are smaller than the order totals.
 */
const sumOf = <Row>(rows: Row[], value: (row: Row) => number) =>
  cents(rows.reduce((sum, row) => sum + value(row), 0))

const purchases = (world: World) =>
  world.supplyOrders.where(({ orderType, state }) => orderType === 0 && state === 1)

/** All but the first payment, which is due at once. */
const instalments = (orders: FacOrderInfo[]) =>
  orders.flatMap(({ facOrderPayPlanList }) => facOrderPayPlanList.filter(({ planNo }) => planNo))

const planned = (plans: FacOrderPayPlan[]): Omit<Instalments, 'type'> => ({
  plan_count: plans.length,
  plan_amount: sumOf(plans, ({ planAmount }) => planAmount),
  interest: sumOf(plans, ({ interest }) => interest),
  overdue_interest: sumOf(plans, ({ overdueInterest }) => overdueInterest),
})

/**
 * What is open is worked out for each plan and never falls below zero, so paying too much on one
 * does not hide a debt on another: 100 paid with 120 and 100 paid with 50 leave 50 open, not 30.
 */
const paid = (plans: FacOrderPayPlan[]) => ({
  payed_amount: sumOf(plans, ({ realAmount }) => realAmount),
  notpay_amount: sumOf(plans, ({ planAmount, overdueInterest, realAmount }) =>
    Math.max(planAmount + overdueInterest - realAmount, 0),
  ),
})

/** Of each period only what it has. */
function perPeriod<Row>(world: World, tell: (orders: FacOrderInfo[], type: Period) => Row): Row[] {
  const today = world.calendar.day()
  // The position in this list is the period's type. On 2024-05-17 the beginnings are '', 2024,
  // 2024-05 and the day itself; every date starts with the first, so type 0 covers all orders.
  const beginnings = ['', today.slice(0, 4), today.slice(0, 7), today]
  return beginnings.flatMap((start, type) => {
    const orders = purchases(world).filter(({ createTime }) => createTime.startsWith(start))
    return orders.length ? [tell(orders, type as Period)] : []
  })
}

function dueThisMonth(world: World): DueInstalments {
  const month = world.calendar.month()
  // Goes by the date of the instalment and not of the order, so purchases of earlier months count
  // as well.
  const plans = instalments(purchases(world)).filter(({ planDate }) => planDate.startsWith(month))
  // The client expects the planned amount under another name here; the rest is passed on as it is.
  const { plan_amount: total_amount, ...told } = planned(plans)
  return { ...told, total_amount, ...paid(plans) }
}

function debts(world: World): CompanyDebt[] {
  // In a purchase the buyer is the `cusComId`. Buyers without instalments still get a row, with
  // sums of zero.
  const buyers = groupBy(purchases(world), ({ cusComId }) => cusComId)
  return [...buyers].map(([comId, orders]) => {
    const plans = instalments(orders)
    return { com_name: world.companies.get(comId)!.comName, ...planned(plans), ...paid(plans) }
  })
}

/** Work orders of the washing companies of that name, between the two dates. */
function askedOrders(request: Request): WorkOrder[] {
  const { params, world } = request
  // An empty name is part of every name, so without one the orders of all known companies are
  // taken.
  const isNamed = (comId: number) =>
    Boolean(world.companies.get(comId)?.comName.includes(params.text('comName')))
  return world.workOrders.where(
    ({ comId, orderDate, state }) =>
      state === 1 && isNamed(comId) && isWithin(request, orderDate, 'startDate', 'endDate'),
  )
}

/**
 * `more` splits a month further. With the order type the keys look like "2024-05 1" and "2024-05
 * 0"; sorting them backwards puts the newest month first and, within it, type 1 before type 0. The
 * first seven characters give the month back.
 */
const byMonth = (orders: WorkOrder[], more: (order: WorkOrder) => unknown = () => '') =>
  [...groupBy(orders, (order) => `${order.orderDate.slice(0, 7)} ${more(order)}`)]
    .sort(([one], [other]) => other.localeCompare(one))
    .map(([key, rows]) => ({ month: key.slice(0, 7), rows }))

const feesOf = (world: World, orders: WorkOrder[]) => sumOf(orders, (order) => feeOf(world, order))

/** Of what customers pay for. The column of a month is its number in the year. */
function washed(world: World, comId: number): WashedMonths {
  const lastYear = { startDate: `${world.calendar.month(11)}-01`, endDate: '' }
  const orders = world.cusRefs
    .where((terms) => terms.comId === comId)
    .flatMap((terms) => feeOrders(world, terms, lastYear))
  // Rewashed orders add no pieces here, though `feesOf` still asks for their fee.
  const pieces = (rows: WorkOrder[]) =>
    sumOf(rows, (order) => (isRewash(order) ? 0 : order.totalQty))
  // Only the month's number decides: an order of 2024-03-10 goes into `mon3`. The span chosen
  // above must therefore not contain the same month of two years, or both would fall into one
  // column.
  const months = Array.from({ length: 12 }, (_, index) => {
    const rows = orders.filter(({ orderDate }) => Number(orderDate.slice(5, 7)) === index + 1)
    return { [`mon${index + 1}`]: feesOf(world, rows), [`mon${index + 1}_qty`]: pieces(rows) }
  })
  // The twelve small objects are merged into one flat row, which works because their keys differ.
  return Object.assign(
    { com_name: world.companies.get(comId)!.comName },
    { amount: feesOf(world, orders), total_qty: pieces(orders) },
    ...months,
  )
}

/** These calls answer plain lists, ten rows at a time. */
function pageOf<Row>({ params }: Request, rows: Row[]): Row[] {
  // A missing page, or page 0, counts as the first. Page 3 starts at (3 - 1) * 10 = 20 and gives
  // rows 20 to 29; a page past the end is empty.
  const start = ((params.number('page') || 1) - 1) * 10
  return rows.slice(start, start + 10)
}

export const sysReport: Calls = forAdministrators({
  '/sys/sysReport/showAllFacAmount': ({ world }) =>
    ok(undefined, {
      extra: {
        facOrderAmount: perPeriod(
          world,
          (orders, type): Sales => ({
            type,
            total_amount: sumOf(orders, ({ totalAmount }) => totalAmount),
            overdue_interest: planned(instalments(orders)).overdue_interest,
          }),
        ),
        allPlanAmount: perPeriod(
          world,
          (orders, type): Instalments => ({ type, ...planned(instalments(orders)) }),
        ),
        monthFacOrderAmount: dueThisMonth(world),
      },
    }),

  '/sys/sysReport/queryCompanyOrderAmount': (request) => ok(pageOf(request, debts(request.world))),

  '/sys/sysReport/queryMonthCompanyOrderAmount': (request) => {
    const { params, world } = request
    const companies = world.companies.where(
      ({ comName, comType, state }) =>
        state === 1 && comType === '01' && comName.includes(params.text('comName')),
    )
    // The page is cut before `washed` runs, so a year's fees are worked out for ten companies at
    // most.
    return ok(pageOf(request, companies).map(({ comId }) => washed(world, comId)))
  },

  '/sys/sysReport/queryMonthWashingOrder': (request) =>
    ok(
      byMonth(askedOrders(request)).map(({ month, rows }): MonthOrders => {
        // A rewash with `orderType` 0 goes into `back_cnt` and is kept out of `get_cnt`, so that
        // it is not taken for an ordinary collection.
        const count = (test: (order: WorkOrder) => boolean) => rows.filter(test).length
        return {
          mon: month,
          cnt: rows.length,
          back_cnt: count(isRewash),
          get_cnt: count((order) => order.orderType === 0 && !isRewash(order)),
          send_cnt: count((order) => order.orderType === 1),
        }
      }),
    ),

  '/sys/sysReport/queryMonthWashingOrderAmount': (request) =>
    ok(
      byMonth(askedOrders(request), ({ orderType }) => orderType).map(
        ({ month, rows }): MonthFees => ({
          order_date: month,
          order_type: rows[0]!.orderType as 0 | 1,
          cnt: rows.length,
          amount: feesOf(request.world, rows),
        }),
      ),
    ),
})
