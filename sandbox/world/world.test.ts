/*
 * Builds whole sample worlds and checks rules that hold across their tables. The first two tests
 * set the clock, since the records are dated back from now; the others take today as it comes. So
 * what they check has to hold on whatever day they run.
 */
import { expect, test, vi } from 'vitest'
import { makeWorld } from '.'
import { Table } from './table'

test('the sample world is the same at each start', () => {
  vi.setSystemTime('2024-05-31 08:30:00')
  expect(makeWorld()).toEqual(makeWorld())
  vi.useRealTimers()
})

test('whoever comes at night finds nothing from later than now', () => {
  vi.setSystemTime('2024-05-31 03:00:00')
  // Deliveries and collections of the last day are planned for 07:40 and later, so at 03:00 they
  // would lie ahead. The newest must carry the present time instead. Sorting as text works because
  // the times are written from year down to second.
  const times = makeWorld().workOrders.rows.map((order) => order.createTime)
  expect(times.sort().pop()).toBe('2024-05-31 03:00:00')
  vi.useRealTimers()
})

test('no record is found by the id of another kind', () => {
  // It goes by the numbers of companies.
  const { contractRegUsers: _, ...world } = makeWorld()
  const kinds = new Map<unknown, string>()
  const mixedUp = Object.entries(world as Record<string, unknown>).flatMap(([kind, table]) => {
    if (!(table instanceof Table)) return []
    const ids: unknown[] = table.rows.map((row) => row[table.key as string])
    // Looked up before this table's own ids go into the map, so a clash is reported only between
    // two tables, as id, earlier table, later table.
    const taken = ids.filter((id) => kinds.has(id)).map((id) => [id, kinds.get(id), kind])
    for (const id of ids) kinds.set(id, kind)
    return taken
  })
  expect(mixedUp).toEqual([])
})

test('its records belong together', () => {
  const world = makeWorld()
  const { companies, companyProducts, chips, depts, people, products, workOrders } = world
  for (const order of workOrders.rows) {
    const lines = order.workOrderDetailList
    expect(companies.get(order.cusComId)?.comName).toBe(order.cusComName)
    expect(depts.get(order.submitDeptId)?.deptType).toBe(order.orderType)
    expect(lines.reduce((sum, line) => sum + line.getCount, 0)).toBe(order.totalQty)
    expect(order.chipCodes.every((code) => chips.get(code))).toBe(true)
    expect(order.assistList.every(({ staffId }) => people.get(staffId))).toBe(true)
    for (const { productId, refProductId } of lines) {
      expect(products.get(productId)).toMatchObject({ refProductId, cusComId: order.cusComId })
      expect(companyProducts.get(refProductId)?.comId).toBe(order.comId)
    }
  }
  // A customer is owed what lies at the laundry and isn't on its way back.
  for (const { cusComId, cusDeptId, refProductId, oweCount } of products.rows) {
    const owned = chips.where(
      (chip) =>
        chip.cusComId === cusComId &&
        chip.cusDeptId === cusDeptId &&
        chip.productId === refProductId,
    )
    const here = owned.filter((chip) => chip.place === 'washing' || chip.place === 'storage')
    // Collecting 12 pieces raises the count by 12 and puts 12 chips into washing; the delivery
    // lowers it again as they leave. Products without chips are counted by hand and have nothing
    // to compare.
    if (owned.length) expect(oweCount).toBe(here.length)
  }
})
