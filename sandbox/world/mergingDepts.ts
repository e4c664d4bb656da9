// A department goes by being merged into another one of its company.
import type { DeptInfo } from '#business/staff'
import { productFor } from './linen'
import { mergeCustomerProducts } from './merging'
import { placeMember } from './staff'
import type { World } from './world'

/**
 * An empty `by` drops the id, and the Set removes the double that arises for a member of both
 * departments: replacing 5 by [7] in [5, 7] gives [7].
 */
const replace = (ids: number[], old: number, by: number[]) => [
  ...new Set(ids.flatMap((id) => (id === old ? by : id))),
]

/** Its people, orders and linen pass to another department of the company, if there is one. */
export function mergeDepts(world: World, { deptId }: DeptInfo, into?: DeptInfo): void {
  for (const member of world.members.rows) {
    placeMember(member, replace(member.deptIds, deptId, into ? [into.deptId] : []))
  }
  world.depts.remove(deptId)
  if (!into) return
  const cusDeptId = into.deptId
  for (const product of world.products.where((each) => each.cusDeptId === deptId)) {
    const { cusComId, refProductId, state } = product
    // Only a product in use (state 1) is joined with its counterpart in the target department; any
    // other moves over whole, with its own price and counts.
    const other = state === 1 && productFor(world, { cusComId, cusDeptId }, refProductId)
    if (other) mergeCustomerProducts(world, product, other)
    else product.cusDeptId = cusDeptId
  }
  // Has to follow the products: mergeCustomerProducts finds chips by the old product's department,
  // and would find none once they carry the new one.
  for (const chip of world.chips.where((each) => each.cusDeptId === deptId)) {
    chip.cusDeptId = cusDeptId
  }
  const { workOrders, outOrders, repairOrders, receipts, notes, stockChecks } = world
  for (const { rows } of [workOrders, outOrders, repairOrders, receipts, notes, stockChecks]) {
    for (const row of rows as { cusDeptId: number; cusDeptName: string }[]) {
      if (row.cusDeptId === deptId) Object.assign(row, { cusDeptId, cusDeptName: into.deptName })
    }
  }
  for (const order of workOrders.where((each) => each.submitDeptId === deptId)) {
    order.submitDeptId = cusDeptId
  }
}
