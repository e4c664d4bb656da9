// /report/…, /workOrderReport/…: pieces that were collected and delivered, counted from the work orders.
import { isRewash, withRewash } from '../world/fees'
import type { WorkOrder } from '../world/newWorkOrder'
import { groupBy } from '../world/table'
import type { World } from '../world/world'
import { type Calls, ok, type Request } from './call'
import { spreadsheet } from './download'
import { askedOrders } from './workOrders'

/** The company's orders that a report asks for; `from` is where it begins when nothing is said of the days. */
export function countedOrders({ params, staff, world }: Request, from: string): WorkOrder[] {
  // One date is enough to make a period. Then from is ignored, and the days are left to
  // askedOrders, which gets the same params.
  const hasPeriod = params.has('startDate') || params.has('endDate')
  const worker = params.number('staffId')
  // withRewash comes last, so the filters see the orders as they were found, and whatever it
  // yields for one isn't filtered again. An empty from lets every date through, since no text
  // sorts before it.
  return askedOrders(world, params)
    .filter(({ comId }) => comId === staff.comId)
    .filter(({ orderDate }) => hasPeriod || orderDate >= from)
    .filter(({ assistList }) => !worker || assistList.some(({ staffId }) => staffId === worker))
    .flatMap(withRewash)
}

const thisMonth = ({ world }: Request) => `${world.calendar.month()}-01`

/**
 * Each line carries its order along, because direction, source and customer are known only there,
 * and lines are regrouped by product later on.
 */
type Line = WorkOrder['workOrderDetailList'][number] & { order: WorkOrder }

const linesOf = (orders: WorkOrder[]): Line[] =>
  orders.flatMap((order) => order.workOrderDetailList.map((line) => ({ ...line, order })))

/**
 * The test looks at the order, not at the line: an order with lines of 3 and 5 pieces adds 8 or
 * nothing.
 */
export const pieces = (lines: Line[], is: (order: WorkOrder) => boolean): number =>
  lines.reduce((sum, { order, getCount }) => sum + (is(order) ? getCount : 0), 0)

/**
 * Orders of any type other than 0 and 1 count neither as collected nor as delivered.
 */
const isIn = ({ orderType }: WorkOrder) => orderType === 0
const isOut = ({ orderType }: WorkOrder) => orderType === 1
const piecesIn = (orders: WorkOrder[], is: (order: WorkOrder) => boolean) =>
  pieces(linesOf(orders), is)

/** A row for each of the company's kinds of linen. */
export const byKind = (orders: WorkOrder[]): [number, Line[]][] => [
  ...groupBy(linesOf(orders), ({ refProductId }) => Number(refProductId)),
]

/**
 * With 120 collected and 100 delivered, oweCount is 20. It covers only the orders passed in, so it
 * falls below zero when more went out than came in among them.
 */
const countsOf = (orders: WorkOrder[]) =>
  byKind(orders).map(([productId, lines]) => {
    const [getCount, backCount] = [pieces(lines, isIn), pieces(lines, isOut)]
    const [{ productName }] = lines as [Line]
    return { productId, productName, getCount, backCount, oweCount: getCount - backCount }
  })

function customerCounts(request: Request) {
  const { world } = request
  const orders = countedOrders(request, thisMonth(request))
  // The keys are the customer's id alone, such as 12, or the id with a department, such as 12_3.
  // The export below builds the same keys to find its rows, so both must change together.
  const washingCount: Record<string, ReturnType<typeof countsOf>> = {}
  const customerList = [...groupBy(orders, ({ cusComId }) => cusComId)]
    .sort(([a], [b]) => a - b)
    .map(([comId, own]) => {
      const { comName = '' } = world.companies.get(comId) ?? {}
      // Orders without a department have a falsy id and make no group here. If no group is left,
      // the customer is counted as a whole and gets no deptList.
      const depts = [...groupBy(own, ({ cusDeptId }) => cusDeptId)].filter(([deptId]) => deptId)
      if (!depts.length) {
        washingCount[comId] = countsOf(own)
        return { comId, comName }
      }
      for (const [deptId, list] of depts) washingCount[`${comId}_${deptId}`] = countsOf(list)
      const deptList = depts.map(([deptId]) => {
        return { deptId, deptName: world.depts.get(deptId)?.deptName ?? '' }
      })
      return { comId, comName, deptList }
    })
  return { customerList, washingCount, productList: countsOf(orders) }
}

/** Shared linen is read by its chips, all else counted by hand. */
const isByHand = ({ sourceType }: WorkOrder) => sourceType === 0

function productCounts(lines: Line[]) {
  // Six sums from two questions: counted by hand or not, and new, rewash or delivered. isNew
  // leaves rewash out so that the same pieces don't show up under both getCnt and backCnt.
  const sum = (byHand: boolean, is: (order: WorkOrder) => boolean) =>
    pieces(lines, (order) => isByHand(order) === byHand && is(order))
  const isNew = (order: WorkOrder) => isIn(order) && !isRewash(order)
  return {
    device_getCnt: sum(false, isNew),
    device_backCnt: sum(false, isRewash),
    device_sendCnt: sum(false, isOut),
    manual_getCnt: sum(true, isNew),
    manual_backCnt: sum(true, isRewash),
    manual_sendCnt: sum(true, isOut),
  }
}

function matrix(world: World, orders: WorkOrder[]) {
  // This list fixes the columns for all rows. A customer without orders from one of the
  // departments gets 0 there, which keeps the cells in line with the names sent beside them.
  const depts = [...new Set(orders.map(({ submitDeptId }) => submitDeptId))]
  const rows = [...groupBy(orders, ({ cusComId }) => cusComId)].map(([cusComId, own]) => [
    world.companies.get(cusComId)?.comName ?? '',
    ...depts.map((deptId) => piecesIn(own, ({ submitDeptId }) => submitDeptId === deptId)),
  ])
  return { depts: depts.map((id) => ({ deptName: world.depts.get(id)?.deptName ?? '' })), rows }
}

/** What a member of the staff worked on, by customers and days. */
const workOf = (request: Request) =>
  [...groupBy(countedOrders(request, thisMonth(request)), ({ cusComName }) => cusComName)].map(
    ([name, own]) => {
      // The default sort compares the pairs as text, which begins with the date, so the days come
      // out in order.
      const days = [...groupBy(own, ({ orderDate }) => orderDate)].sort()
      const counts = days.map(([order_date, list]) => ({
        order_date,
        getcnt: piecesIn(list, isIn),
        sendcnt: piecesIn(list, isOut),
      }))
      return [name, counts] as const
    },
  )

export const productionReports: Calls = {
  '/workOrderReport/countStaffWorkDateQty': (request) => ok(Object.fromEntries(workOf(request))),

  '/workOrderReport/exportStaffWorkDateQtyToExcel': (request) =>
    spreadsheet('员工洗涤收送报表', [
      ['客户', '日期', '收货', '送货'],
      ...workOf(request).flatMap(([name, days]) =>
        days.map(({ order_date, getcnt, sendcnt }) => [name, order_date, getcnt, sendcnt]),
      ),
    ]),

  '/workOrderReport/ajax/loadCustomerWashingCount': (request) =>
    ok(undefined, customerCounts(request)),

  '/workOrderReport/exportCustomerWashingCount': (request) => {
    const { customerList, washingCount } = customerCounts(request)
    // A customer without deptList goes through once with undefined, which picks the key without a
    // department. The lookup can't miss, because customerCounts filled in a key for each of these
    // cases.
    const rows = customerList.flatMap(({ comId, comName, deptList }) =>
      (deptList ?? [undefined]).flatMap((dept) =>
        washingCount[dept ? `${comId}_${dept.deptId}` : comId]!.map((each) => [
          `${comName} ${dept?.deptName ?? ''}`,
          each.productName,
          each.getCount,
          each.backCount,
          each.oweCount,
        ]),
      ),
    )
    return spreadsheet('生产报表', [['客户', '品类', '收货', '送货', '差欠'], ...rows])
  },

  '/workOrderReport/ajax/loadProductWashingCountReport': (request) => {
    // Without dates this report begins with today, not with the first of the month as the others
    // here do.
    const orders = countedOrders(request, request.world.calendar.day())
    // Counted over all lines at once, so the totals equal the sums of the rows below.
    const total = productCounts(linesOf(orders))
    const rows = byKind(orders).map(([, lines]) => ({
      name: lines[0]!.productName,
      ...productCounts(lines),
    }))
    return ok(rows, {
      totalDeviceGetCount: total.device_getCnt,
      totalDeviceBackCount: total.device_backCnt,
      totalDeviceSendCount: total.device_sendCnt,
      totalManualGetCount: total.manual_getCnt,
      totalManualBackCount: total.manual_backCnt,
      totalManualSendCount: total.manual_sendCnt,
    })
  },

  /** Of one customer a row a day, otherwise a row for each. One date alone is that day. */
  '/report/ajax/countWorkOrderInOut': (request) => {
    const { params } = request
    const isByDay = params.has('cusComId')
    // With an end date the day is empty, and every order passes the prefix test, so the period
    // stands. A start date alone, such as 2024-05-03, leaves just that day, and no dates at all
    // leave the running month.
    const day = params.has('endDate') ? '' : params.text('startDate')
    const orders = countedOrders(request, thisMonth(request)).filter(({ orderDate }) =>
      orderDate.startsWith(day),
    )
    const rows = groupBy(orders, ({ cusComId, orderDate }) => (isByDay ? orderDate : cusComId))
    return ok(
      [...rows.values()].map((own) => {
        // The first order speaks for its group. In rows by customer, orderDate is therefore only
        // the date of that first order.
        const [{ cusComId, cusComName, orderDate }] = own as [WorkOrder]
        const counts = { inCount: piecesIn(own, isIn), outCount: piecesIn(own, isOut) }
        return { comId: cusComId, comName: cusComName, orderDate, ...counts }
      }),
    )
  },

  '/workOrderReport/ajax/loadWorkOrderReport': (request) => {
    const orders = countedOrders(request, thisMonth(request))
    // Collected and delivered orders may name different departments, so each direction gets a
    // matrix with columns of its own. That is why two department lists are sent back.
    const [get, send] = [orders.filter(isIn), orders.filter(isOut)].map((list) =>
      matrix(request.world, list),
    ) as [ReturnType<typeof matrix>, ReturnType<typeof matrix>]
    return ok(get.rows, {
      getDeptList: get.depts,
      sendDeptList: send.depts,
      sendDataList: send.rows,
    })
  },
}
