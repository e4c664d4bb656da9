// What the staff of washing companies earn: their share of the wages for approved orders, something for those who lead
// others, and a commission for those who have won customers. Each order is worth whole cents to them, so that days,
// months and people add up to the same.
import type { ProductLine } from '#business/reports/salaries'
import { feeOf, feeOrders, isWithin, type Period } from './fees'
import { cents } from './money'
import type { WorkOrder } from './newWorkOrder'
import { termsOf } from './people'
import { commissionOf } from './shares'
import { groupBy } from './table'
import type { World } from './world'

interface Wage {
  order: WorkOrder
  amount: number
}

/** What wages are paid for: approved orders that weren't cancelled since. */
const paidWork = (world: World) =>
  world.submits
    .where(({ checkState }) => checkState === 1)
    .flatMap((submit) => {
      const order = world.workOrders.get(submit.orderId)
      return order?.state === 1 ? [{ ...submit, order }] : []
    })

/** A person's share of the wages. */
const wagesOf = (world: World, staffId: number): Wage[] =>
  paidWork(world)
    .filter(({ staffList }) => staffList.some(({ staffInfo }) => staffInfo.staffId === staffId))
    .map(({ order, workAmount, workerCount }) => ({
      order,
      amount: cents(workAmount / workerCount),
    }))

export const sum = (wages: Pick<Wage, 'amount'>[]): number =>
  cents(wages.reduce((total, { amount }) => total + amount, 0))

/** What a company's washing comes to. */
export const incomeOf = (world: World, comId: number, period: Period): number =>
  cents(
    world.cusRefs
      .where((terms) => terms.comId === comId)
      .flatMap((terms) => feeOrders(world, terms, period))
      .reduce((total, order) => total + feeOf(world, order), 0),
  )

interface WonCustomer {
  cusComId: number
  since: string
  fees: number
  commissions: Wage[]
}

/** The customers that a person has won, and what they bring in. */
export const wonBy = (world: World, comId: number, staffId: number, period: Period) =>
  world.brought
    .filter((each) => each.comId === comId && each.staffId === staffId)
    .map((brought): WonCustomer => {
      const { cusComId, since } = brought
      const terms = termsOf(world, { comId, cusComId })
      const orders = terms ? feeOrders(world, terms, period) : []
      const fees = orders.map((order) => ({ order, amount: feeOf(world, order) }))
      const commissions = fees.map(({ order, amount }) => ({
        order,
        amount: cents((amount * commissionOf(brought)) / 100),
      }))
      return { cusComId, since, fees: sum(fees), commissions }
    })

/** Percent of the wages in their departments that heads get on top. */
const leading = 5

/** All that a person earns at a company, by what it is for. */
function partsOf(world: World, comId: number, staffId: number, period: Period) {
  const member = world.members.find((each) => each.comId === comId && each.staffId === staffId)
  const counts = (order: WorkOrder) => order.comId === comId && isWithin(period)(order.orderDate)
  const led = paidWork(world)
    .filter(({ order }) => member?.headOf.includes(order.submitDeptId))
    .map(({ order, workAmount }) => ({ order, amount: cents((workAmount * leading) / 100) }))
  return {
    wages: wagesOf(world, staffId).filter(({ order }) => counts(order)),
    led: led.filter(({ order }) => counts(order)),
    won: wonBy(world, comId, staffId, period).flatMap(({ commissions }) => commissions),
  }
}

export const earned = (...whose: Parameters<typeof partsOf>): Wage[] =>
  Object.values(partsOf(...whose)).flat()

function detailOf(...whose: Parameters<typeof partsOf>) {
  const { wages, led, won } = partsOf(...whose)
  const lines = wages.flatMap(({ order }) =>
    order.workOrderDetailList.map((line) => ({ ...line, orderType: order.orderType })),
  )
  const kinds = groupBy(lines, ({ productName }) => productName)
  const pieces = (list: typeof lines, type: 0 | 1) =>
    list.reduce((total, line) => total + (line.orderType === type ? line.getCount : 0), 0)
  const content = [...kinds].map(
    ([product_name, list]): ProductLine => ({
      product_name,
      getcnt: pieces(list, 0),
      sendcnt: pieces(list, 1),
    }),
  )
  return {
    salary: sum(wages),
    manageSalary: sum(led),
    distributionSalary: sum(won),
    content: JSON.stringify(content),
  }
}

export const staffOf = (world: World, comId: number) =>
  world.members
    .where((each) => each.comId === comId && each.state === 1)
    .map(({ staffId }) => world.people.get(staffId)!)

/** Of everybody who earned something, or of those who are named. */
export function makeSalaries(
  world: World,
  comId: number,
  period: Period,
  staffIds: number[] = [],
): number {
  const details = staffOf(world, comId)
    .filter(({ staffId }) => !staffIds.length || staffIds.includes(staffId))
    .map(({ staffId, nickname }) => ({
      staffId,
      nickname,
      ...detailOf(world, comId, staffId, period),
    }))
    .filter(
      ({ salary, manageSalary, distributionSalary }) =>
        staffIds.length || salary + manageSalary + distributionSalary > 0,
    )
  const total = details.reduce(
    (sum, each) => sum + each.salary + each.manageSalary + each.distributionSalary,
    0,
  )
  const { startDate, endDate } = period
  const { reportId } = world.salaryReports.add({
    comId,
    state: 1,
    sendFlag: 0,
    sendFlagName: '未发送',
    startDate: `${startDate} 00:00:00`,
    endDate: `${endDate} 00:00:00`,
    salaryAmount: cents(total),
    companyAmount: incomeOf(world, comId, period),
  })
  const note = `${startDate}至${endDate}工资单`
  for (const each of details) world.salaryDetails.add({ ...each, reportId, sendState: 0, note })
  return reportId
}

export function sendAll(world: World, reportId: number): void {
  Object.assign(world.salaryReports.get(reportId)!, { sendFlag: 1, sendFlagName: '已发送' })
  for (const each of world.salaryDetails.where((detail) => detail.reportId === reportId)) {
    each.sendState = 1
  }
}
