/*
 * Takes one product of the guesthouse through a handwritten collection, a delivery and the
 * correction of that delivery, and checks after these steps what the customer is still owed. The
 * steps build on each other in one world, so their order matters. Income is compared at the end
 * with what it was before the first entry.
 */
import { expect, test } from 'vitest'
import { makeWorld } from '.'
import { correct, enter } from './byHand'
import { incomeOf } from './makeSalaries'
import { deliver } from './stock'

test('linen that comes back to be washed again is owed and costs nothing, and a delivery that has arrived is corrected whole', () => {
  const world = makeWorld()
  const { laundry, guesthouse, drivers } = world.cast
  // A price above 0 is needed, or the income check at the end would prove nothing.
  const product = world.products.find(
    ({ cusComId, washingPrice }) => cusComId === guesthouse.comId && washingPrice > 0,
  )!
  const write = (deptType: 0 | 1, getCount: string, oweCount: string) => ({
    submitDept: world.depts.find(
      (dept) => dept.comId === laundry.comId && dept.deptType === deptType,
    )!,
    cusComId: guesthouse.comId,
    cusDeptId: 0,
    orderDate: world.calendar.day(),
    helpers: [],
    rows: [
      {
        productId: String(product.productId),
        refProductId: String(product.refProductId),
        productName: product.productName,
        getCount,
        oweCount,
      },
    ],
    more: {},
  })
  const period = { startDate: '', endDate: '' }
  // Both numbers are taken before anything is entered, because the product's row changes in place.
  const [owed, income] = [product.oweCount, incomeOf(world, laundry.comId, period)]
  enter(world, write(0, '10', '2'), drivers[0])
  expect(product.oweCount).toBe(owed + 12)

  const delivery = enter(world, write(1, '14', ''), drivers[0])
  deliver(world, delivery, [])
  // It has to come after the delivery's arrival, since a correction counts the arrived pieces
  // again just for an order that has arrived.
  correct(world, delivery, write(1, '12', ''), drivers[0])
  expect(delivery).toMatchObject({
    totalQty: 12,
    realQty: 12,
    workOrderDetailList: [{ realCount: 12 }],
  })
  // 10 collected and 2 owed added 12, and the corrected 12 take them off again; had the first 14
  // still counted, it would be off.
  expect(product.oweCount).toBe(owed)
  expect(incomeOf(world, laundry.comId, period) - income).toBeCloseTo(10 * product.washingPrice)
})
