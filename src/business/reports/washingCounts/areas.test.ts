/*
 * Checks which counts each row gets for a customer without a department list, with an empty one,
 * and with one department.
 */
import { expect, test } from 'vitest'
import { areasIn } from './areas'

test('a customer without departments has a row of its own, however the server says that there are none', () => {
  const count = (getCount: number) => [
    { productId: 1, productName: 'sheet', getCount, backCount: 0, oweCount: 0 },
  ]
  const customerList = [
    { comId: 1, comName: 'A' },
    { comId: 2, comName: 'B', deptList: [] },
    { comId: 3, comName: 'C', deptList: [{ deptId: 7, deptName: 'rooms' }] },
  ]
  // A bare customer id, or customer and department joined: "3_7" is department 7 of customer 3.
  const washingCount = { 1: count(10), 2: count(20), '3_7': count(30) }
  const areas = areasIn({ state: 0, data: undefined, customerList, washingCount })
  expect(areas.map(({ name, counts }) => [name, counts[0]?.getCount])).toEqual([
    ['A', 10],
    ['B', 20],
    ['C rooms', 30],
  ])
})
