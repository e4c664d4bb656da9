// /report/…, /workOrderReport/…: what the washing of a period comes to, by customers and by days.

import { feeOrders, linesOf, type Period } from '../world/makeStatements'
import type { WorkOrder } from '../world/newWorkOrder'
import { type Terms, termsOf } from '../world/people'
import type { World } from '../world/world'
import { type Calls, ok, type Request, refuse } from './call'
import { type Download, spreadsheet } from './download'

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
      const days: { cnt: number }[] = JSON.parse(line.statisticsContent)
      const pieces = days.reduce((sum, { cnt }) => sum + cnt, 0)
      const { comName = '' } = world.companies.get(terms.cusComId) ?? {}
      return [comName, line.productName, pieces, line.productPrice]
    }),
  )
  return spreadsheet('洗涤报表', [['客户', '品类', '数量', '单价'], ...rows])
}

export const feeReports: Calls = {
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
    return ok({ '-1': entriesOf(world, orders), ...Object.fromEntries(depts), cusRef: terms })
  },

  '/report/customer/ajax/loadCompanyReport': ({ staff, world }) => {
    const blocks = world.cusRefs
      .where(({ cusComId, state }) => cusComId === staff.comId && state === 1)
      .flatMap((cusRef) => {
        const orders = feeOrders(world, cusRef, thisMonth(world))
        const depts = deptsOf(world, cusRef)
        return (depts.length ? depts : [undefined]).map((deptInfo) => ({
          ...{ comInfo: world.companies.get(cusRef.comId), deptInfo, cusRef },
          datas: entriesOf(
            world,
            orders.filter(({ cusDeptId }) => !deptInfo || cusDeptId === deptInfo.deptId),
          ),
        }))
      })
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
    const all = terms ? [terms] : world.cusRefs.where(({ comId }) => comId === staff.comId)
    const period = {
      startDate: params.text('startDate') || thisMonth(world).startDate,
      endDate: params.text('endDate') || thisMonth(world).endDate,
    }
    return exported(world, all, period)
  },
}
