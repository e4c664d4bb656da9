// Work orders that people write by hand: entered, corrected, and submitted by the department that they were written for.

import type { ProductInfo } from '#business/products'
import type { DeptInfo } from '#business/staff'
import type { SubmitOrder } from '#business/workOrders'
import { charge } from './balances'
import { dropOldBill } from './billing'
import { now } from './calendar'
import { newProduct, pricedFor } from './linen'
import {
  asStaff,
  logEntry,
  newLine,
  newSubmit,
  newWorkOrder,
  paymentOf,
  type WorkOrder,
  type WorkOrderLine,
  worthOf,
} from './newWorkOrder'
import { type Person, termsOf } from './people'
import { countAgain, countOwed } from './stock'
import type { World } from './world'

/** One row of the paper form. */
interface WrittenRow {
  productId: string
  refProductId: string
  productName: string
  getCount: string
  oweCount: string
}

export interface Written {
  submitDept: DeptInfo
  cusComId: number
  cusDeptId: number
  orderDate: string
  helpers: Person[]
  rows: WrittenRow[]
  more: Partial<WorkOrder>
}

/** The customer's product for a row; one that it hasn't had yet gets the company's usual price. */
function productOf(world: World, row: WrittenRow, written: Written): ProductInfo {
  const { cusComId, cusDeptId, submitDept } = written
  const own = world.products.where(
    (each) => each.cusComId === cusComId && each.cusDeptId === cusDeptId && each.state === 1,
  )
  const known =
    own.find((each) => String(each.productId) === row.productId) ??
    own.find((each) => each.productName === row.productName)
  if (known) return known
  const { comId } = submitDept
  const kind =
    world.companyProducts.get(row.refProductId) ??
    world.companyProducts.add(newProduct({ comId, productName: row.productName, workType: 1 }))
  return world.products.add(pricedFor(kind, cusComId, cusDeptId))
}

/** Rows in which nothing was counted are no lines. What a customer is owed is there before anybody counts. */
function linesOf(world: World, written: Written): { product: ProductInfo; line: WorkOrderLine }[] {
  const isCollection = written.submitDept.deptType === 0
  return written.rows
    .filter((row) => row.getCount !== '' || (isCollection && row.oweCount !== ''))
    .map((row) => {
      const product = productOf(world, row, written)
      const line = newLine(product, Number(row.getCount) || 0)
      return { product, line: { ...line, oweCount: Number(row.oweCount) || 0 } }
    })
}

export function enter(world: World, written: Written, staff: Person): WorkOrder {
  const { submitDept, cusComId, cusDeptId, orderDate, helpers, more } = written
  const lines = linesOf(world, written)
  const order = world.workOrders.add({
    ...newWorkOrder({
      orderType: submitDept.deptType === 0 ? 0 : 1,
      washer: world.companies.get(staff.comId)!,
      customer: world.companies.get(cusComId)!,
      dept: world.depts.get(cusDeptId),
      cusRef: termsOf(world, { comId: staff.comId, cusComId })!,
      submitDept,
      staff: [...new Set([staff, ...helpers])],
      createTime: now(),
      lines: lines.map(({ product, line }) => ({ product, count: line.getCount })),
      paysOnline: cusComId === world.cast.payer.comId,
    }),
    workOrderDetailList: lines.map(({ line }) => line),
    orderDate: `${orderDate} 00:00:00`,
    ...more,
  })
  countOwed(world, order)
  const isSubmittedByOthers = world.depts.find(
    (each) =>
      each.comId === staff.comId && each.opType === 1 && each.deptType === submitDept.deptType,
  )
  if (!isSubmittedByOthers) world.submits.add(newSubmit(order, submitDept))
  return order
}

export function correct(world: World, order: WorkOrder, written: Written, staff: Person) {
  countOwed(world, order, -1)
  const { submitDept, cusComId, cusDeptId, orderDate, helpers, more } = written
  const before = new Map(order.workOrderDetailList.map((line) => [line.productId, line]))
  const lines = linesOf(world, written).map(({ line }): WorkOrderLine => {
    const former = before.get(line.productId)
    // What was on the order before keeps the price it had.
    const { realCount, washingPrice } = former ?? line
    return { ...line, realCount, washingPrice }
  })
  const customer = world.companies.get(cusComId)!
  const { assistList } = order
  // Who corrects names the others; their own place among them stays as it was.
  const own = assistList.findIndex((each) => each.staffId === staff.staffId)
  const others = helpers.filter((each) => each !== staff).map(asStaff)
  if (own >= 0) others.splice(own, 0, assistList[own]!)
  const orderType = submitDept.deptType === 0 ? 0 : 1
  const terms = termsOf(world, { comId: order.comId, cusComId })!
  const paysOnline = cusComId === world.cast.payer.comId
  Object.assign(order, {
    orderType,
    ...paymentOf(terms, { orderType, paysOnline }),
    submitDeptId: submitDept.deptId,
    submitDeptName: submitDept.deptName,
    cusComId,
    cusComName: customer.comName,
    cusAddress: customer.address,
    cusDeptId,
    cusDeptName: world.depts.get(cusDeptId)?.deptName ?? '',
    orderDate: `${orderDate} 00:00:00`,
    washingAmount: worthOf({ ...order, workOrderDetailList: lines }),
    totalQty: lines.reduce((sum, line) => sum + line.getCount, 0),
    workOrderDetailList: lines,
    assistList: others,
    // What was applied for is done.
    applyState: order.applyState === 2 ? 0 : order.applyState,
    ...more,
  })
  // Nobody counts it again once it has arrived: what it says now is there.
  if (order.orderState === 1) countAgain(world, order, [])
  charge(world, order)
  dropOldBill(world, order)
  order.logList.push(logEntry(now(), staff, '修改工单'))
  countOwed(world, order)
}

/** Those who worked on it for the department that submits it. */
export const workers = (staff: Person[]): Pick<SubmitOrder, 'workerCount' | 'staffList'> => ({
  workerCount: staff.length,
  staffList: staff.map((each) => ({ staffInfo: asStaff(each), staffName: each.nickname })),
})
