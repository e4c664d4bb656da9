/*
 * Covers the comparison of two sets of facts, and the look before a save that relies on it.
 */
import { expect, test, vi } from 'vitest'
import { asSeen, type Facts, newsBetween } from '.'

test('what has changed is named as the screen names it, also where a name comes twice', () => {
  const before: Facts = [
    ['数量', 292],
    ['客户', '绿城'],
    ['床单', 10],
    ['床单', 20],
    ['枕套', 5],
  ]
  // In another order, and a number as its text.
  expect(newsBetween(before, [['枕套', 5], ...before.slice(0, 4).reverse()])).toEqual([])
  // Values under one label are sorted as numbers, so 200 and 10 read "10、200"; a null and a
  // missing label both count as none.
  expect(
    newsBetween(before, [
      ['数量', '292'],
      ['客户', null],
      ['床单', 200],
      ['床单', 10],
    ]),
  ).toEqual(['客户 绿城 → record.txtNone', '床单 10、20 → 10、200', '枕套 5 → record.txtNone'])
})

test('what others have corrected stops a save once; a look that finds nothing stops nobody', async () => {
  let order = { qty: 292 }
  let now: typeof order | undefined = { qty: 999 }
  const isAsSeen = asSeen(
    () => [['qty', order.qty]],
    async () => {
      order = now ?? order
    },
  )
  const first = isAsSeen()
  // The look waits for this message to be closed, so `first` can't settle before the tap.
  await vi.waitFor(() => document.querySelector<HTMLElement>('.weui-dialog button')!.click())
  expect(await first).toBe(false)
  expect(await isAsSeen()).toBe(true)
  // Reloading now leaves the order as it is.
  now = undefined
  expect(await isAsSeen()).toBe(true)
})
