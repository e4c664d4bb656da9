// /report/…, /workOrderReport/…: what the washing of a period comes to, by customers and by days.

import { feeOf, feeOrders, isRewash, type Period, signOf } from '../world/fees'
import { chargedPieces, linesOf } from '../world/makeStatements'
import { cents } from '../world/money'
import type { WorkOrder } from '../world/newWorkOrder'
import { type Terms, termsOf } from '../world/people'
import { groupBy } from '../world/table'
import type { World } from '../world/world'
import { type Calls, ok, type Request, refuse } from './call'
import { type Download, spreadsheet } from './download'

/**
 * Turns the work orders of a period into money: grids for customers, fees by day, price tables and
 * what washing brings in against what the linen cost. Most handlers find the terms between a
 * company and its customer, fetch the orders for them with feeOrders and shape these into rows or
 * a spreadsheet. The caller's company is mostly the one that washes, but under /report/customer/
 * it is the customer. The customer and company reports cover the running month up to the
 * calendar's today.
 */
const thisMonth = ({ calendar }: World): Period => ({
  startDate: `${calendar.month()}-01`,
  endDate: calendar.day(),
})

/** What grids show of work orders: a row for each kind of linen, with its days. */
const entriesOf = (world: World, orders: WorkOrder[]) =>
  linesOf(world, orders).map(({ productName, productPrice, sort, sourceType, ...line }) => ({
    product: { productName, washingPrice: productPrice, sort },
    sourceType: sourceType ? '共享' : '手工',
    countList: JSON.parse(line.statisticsContent),
  }))

/**
 * The customer may be sent as cusComId or, failing that, as comId. The other side is fixed to the
 * caller's company, so a customer of someone else finds no terms, and callers must be ready for
 * that.
 */
const customerTerms = ({ params, staff, world }: Request) =>
  termsOf(world, {
    comId: staff.comId,
    cusComId: params.number('cusComId') || params.number('comId'),
  })

const deptsOf = (world: World, { cusComId }: Terms) =>
  world.depts.where((dept) => dept.comId === cusComId)

function exported(world: World, all: Terms[], period: Period): Download {
  const rows = all.flatMap((terms) =>
    linesOf(world, feeOrders(world, terms, period)).map((line) => {
      // How many pieces are charged depends on the customer's billWorkOrderType, so it is worked
      // out with the terms of each customer even when many share one sheet.
      const pieces = chargedPieces(line, terms.billWorkOrderType)
      const { comName = '' } = world.companies.get(terms.cusComId) ?? {}
      return [comName, line.productName, pieces, line.productPrice]
    }),
  )
  return spreadsheet('洗涤报表', [['客户', '品类', '数量', '单价'], ...rows])
}

function dayFees(world: World, [order_date, orders]: [string, WorkOrder[]]) {
  // Rewash orders are kept out of the counts and amounts of both groups. They show only in
  // back_amt and in the total.
  const billed = orders.filter((order) => !isRewash(order))
  // The order of false and true must match the names: first orders that weren't entered by hand,
  // then those with sourceType 0.
  const [shared, old] = [false, true].map((byHand) => {
    const list = billed.filter(({ sourceType }) => (sourceType === 0) === byHand)
    const sum = (of: (order: WorkOrder) => number) =>
      cents(list.reduce((total, order) => total + of(order), 0))
    return {
      count: list.length,
      qty: sum(({ totalQty }) => totalQty),
      amount: sum(({ washingAmount }) => washingAmount),
    }
  }) as [Record<'count' | 'qty' | 'amount', number>, Record<'count' | 'qty' | 'amount', number>]
  // The sign is turned because back_amt is shown as a positive deduction. With 300 shared, 100 old
  // and rewash fees of -20, back is 20 and amt is 380. A zero becomes undefined, so the field is
  // left out of the JSON.
  const back = cents(
    -orders.filter(isRewash).reduce((total, order) => total + feeOf(world, order), 0),
  )
  return {
    order_date,
    back_amt: back || undefined,
    share_order_cnt: shared.count,
    share_qty: shared.qty,
    share_amount: shared.amount,
    old_order_cnt: old.count,
    old_qty: old.qty,
    old_amount: old.amount,
    amt: cents(shared.amount + old.amount - back),
  }
}

/** What a customer's linen cost, and what washing it has brought in, by kinds. */
function inOut({ params, staff, world }: Request) {
  const period = { startDate: params.text('startDate'), endDate: params.text('endDate') }
  const asked = world.cusRefs.where(
    ({ comId, cusComId }) =>
      comId === staff.comId && (!params.has('cusComId') || cusComId === params.number('cusComId')),
  )
  return asked.flatMap((terms) => {
    const com_name = world.companies.get(terms.cusComId)?.comName ?? ''
    // signOf looks at both the terms and the order, so the fee is worked out while the order is
    // still at hand. After flattening, a line no longer knows which order it came from.
    const lines = feeOrders(world, terms, period).flatMap((order) =>
      order.workOrderDetailList.map((line) => ({
        ...line,
        fee: signOf(terms, order) * line.getCount * line.washingPrice,
      })),
    )
    // Only kinds that appear on an order of the period get a row; linen the customer has but
    // didn't send is not listed.
    return [...groupBy(lines, ({ refProductId }) => refProductId)].map(([kind, list]) => {
      // Pieces are counted as the chips stand now, whatever the period, while washing_amt covers
      // the period alone.
      const pieces = world.chips.where(
        ({ cusComId, productId }) => cusComId === terms.cusComId && productId === kind,
      ).length
      const sale_amt = cents(pieces * (world.companyProducts.get(kind)?.salePrice ?? 0))
      const washing_amt = cents(list.reduce((sum, { fee }) => sum + fee, 0))
      // A plain fraction, not a percentage: 200 pieces at 15 cost 3000, and 600 of washing gives
      // 0.2. Without a sale price the cost is 0, and so is the ratio.
      const io_ratio = sale_amt ? washing_amt / sale_amt : 0
      return { com_name, product_name: list[0]!.productName, sale_amt, washing_amt, io_ratio }
    })
  })
}

export const feeReports: Calls = {
  '/workOrderReport/countCompanyDayAmount': ({ params, staff, world }) => {
    const month = params.text('month') || world.calendar.month()
    const period = { startDate: `${month}-01`, endDate: `${month}-31` }
    const orders = world.cusRefs
      .where(({ comId }) => comId === staff.comId)
      .flatMap((terms) => feeOrders(world, terms, period))
    // The default sort turns each pair into text that begins with its date, and no date comes
    // twice, so the days run from first to last. Days without orders are absent.
    const days = [...groupBy(orders, ({ orderDate }) => orderDate)].sort()
    return ok(days.map((day) => dayFees(world, day)))
  },

  /** By the customer's departments, each after its id. */
  '/report/ajax/loadProductPriceReport': (request) => {
    const { staff, world } = request
    const terms = customerTerms(request)
    if (!terms) return refuse('客户不存在！')
    // These are departments of the caller's company and make the columns. The tables below are
    // split by the customer's departments instead.
    const deptList = world.depts.where(
      ({ comId, deptType }) => comId === staff.comId && deptType !== 2,
    )
    const own = world.products.where(
      ({ cusComId, state }) => cusComId === terms.cusComId && state === 1,
    )
    const tables = [...groupBy(own, ({ cusDeptId }) => cusDeptId)].map(([cusDeptId, products]) => {
      const { deptName } = world.depts.get(cusDeptId) ?? {}
      const rows = products.map(({ productName, washingPrice, priceList, oweCount, productId }) => {
        // The rates follow the order of deptList, which is sent along as the heads of these
        // columns. A department without a price must therefore give 0 and not be skipped.
        const rates = deptList.map(
          ({ deptId }) => priceList.find((each) => each.deptId === deptId)?.price ?? 0,
        )
        const cost = rates.reduce((sum, rate) => sum + rate, 0)
        // Rates of 1.2 and 0.8 against a washing price of 5 give 40%. Without a price there is
        // nothing to divide by, hence the dash.
        const share = washingPrice ? `${Math.round((cost / washingPrice) * 100)}%` : '-'
        return [productName, washingPrice, ...rates, share, oweCount, productId]
      })
      // The id in front keeps departments of the same name apart. Products whose department isn't
      // found go under the customer's own name.
      return [`${cusDeptId}--${deptName ?? world.companies.get(terms.cusComId)!.comName}`, rows]
    })
    return ok(Object.fromEntries(tables), { deptList })
  },

  '/report/exportProductPriceReportToExcel': ({ world, staff, params }) => {
    const cusComId = params.number('cusComId')
    const products = world.products.where(
      (product) => product.comId === staff.comId && (!cusComId || product.cusComId === cusComId),
    )
    return spreadsheet('品类价格', [
      ['客户', '品类', '规格', '单价'],
      ...products.map(({ cusComId, productName, spec, price }) => [
        world.companies.get(cusComId)?.comName ?? '',
        productName,
        spec,
        Number(price),
      ]),
    ])
  },

  '/report/ajax/countInOutRatio': (request) => ok(inOut(request)),

  '/report/exportInOutRatio': (request) =>
    spreadsheet('投产比', [
      ['客户', '品名', '配货金额', '洗涤金额'],
      ...inOut(request).map((row) => [
        row.com_name,
        row.product_name,
        row.sale_amt,
        row.washing_amt,
      ]),
    ]),

  '/report/ajax/loadCustomerReport': (request) => {
    const { world } = request
    const terms = customerTerms(request)
    if (!terms) return refuse('客户不存在！')
    const orders = feeOrders(world, terms, thisMonth(world))
    const depts = deptsOf(world, terms).map(({ deptId }) => [
      deptId,
      entriesOf(
        world,
        orders.filter((order) => order.cusDeptId === deptId),
      ),
    ])
    // The key -1 holds the orders of all departments together, including those that belong to
    // none.
    return ok({ '-1': entriesOf(world, orders), ...Object.fromEntries(depts), cusRef: terms })
  },

  '/report/customer/ajax/loadCompanyReport': ({ staff, world }) => {
    // Here the sides are swapped: the caller is the customer, and each cusRef leads to a company
    // that washes for it.
    const blocks = world.cusRefs
      .where(({ cusComId, state }) => cusComId === staff.comId && state === 1)
      .flatMap((cusRef) => {
        const orders = feeOrders(world, cusRef, thisMonth(world))
        const depts = deptsOf(world, cusRef)
        // A customer without departments still needs one block, so a single undefined stands in
        // for the list, and the filter below then lets all orders through.
        return (depts.length ? depts : [undefined]).map((deptInfo) => ({
          comInfo: world.companies.get(cusRef.comId),
          deptInfo,
          cusRef,
          datas: entriesOf(
            world,
            orders.filter(({ cusDeptId }) => !deptInfo || cusDeptId === deptInfo.deptId),
          ),
        }))
      })
    // The blocks are sent as an object with the keys 0, 1, 2 and so on, not as an array.
    return ok(Object.fromEntries(blocks.entries()))
  },

  '/report/exportCustomerReportToExcel': (request) => {
    const terms = customerTerms(request)
    return terms && exported(request.world, [terms], thisMonth(request.world))
  },

  '/report/customer/exportCompanyReportToExcel': ({ staff, world }) => {
    const own = world.cusRefs.where(({ cusComId }) => cusComId === staff.comId)
    return exported(world, own, thisMonth(world))
  },

  '/report/exportAllCustomerReportToExcel': (request) => {
    const { params, staff, world } = request
    const terms = customerTerms(request)
    // Without matching terms the sheet covers all customers of the company.
    const all = terms ? [terms] : world.cusRefs.where(({ comId }) => comId === staff.comId)
    // Each end is filled in by itself, so a start date alone runs up to the calendar's today.
    const period = {
      startDate: params.text('startDate') || thisMonth(world).startDate,
      endDate: params.text('endDate') || thisMonth(world).endDate,
    }
    return exported(world, all, period)
  },
}
