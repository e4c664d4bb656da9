/*
 * Checks how OrderedGoods matches read pieces with the lines of an order, and what its form then
 * holds. The tests work on the real form: open builds an order of two products, take passes a
 * reading through lineUp into the form, and type and remove act on the rendered fields and buttons
 * as a user would. Each step builds on the lines that the one before has left, so the order of the
 * calls within a test matters.
 */
import { expect, test, vi } from 'vitest'
import type { ReadLine } from '#business/chips/reading'
import type { FacOrderDetail } from '#business/supplyOrders'
import { render } from '#kit'
import { OrderedGoods } from './orderedGoods'

const towel = 34
const sheet = 35

/**
 * Unless told otherwise, 30 were ordered and 6 have gone out, which is where the 24 to send comes
 * from.
 */
const detail = (productId: number, qty = 30) =>
  ({ productId, productName: `${productId}`, qty, outedQty: 6 }) as unknown as FacOrderDetail

/** Pieces of a maker's own product, and the template that it was made from. */
const read = (comProductId: number, refSysProductId: number, qty: number) =>
  ({ comProductId, refSysProductId, productName: `${comProductId}`, qty }) as unknown as ReadLine

function open() {
  const goods = new OrderedGoods({ facOrderDetailList: [detail(towel), detail(sheet)] })
  // lineUp runs before give, as its result is an argument: it has to see the form's present lines
  // to know which were deleted. Without lines this acts as a clear.
  const take = (...lines: ReadLine[]) => goods.form.give(goods.lineUp(lines), lines)
  // Each text holds product, pieces to send, pieces read and the filled-in count. A space at the
  // end means that the last one is empty.
  const counts = () =>
    goods.form.lines.map((line) =>
      [line.productId, goods.toSend(line), line.scanCount, line.realQty].join(' '),
    )
  // Renders afresh for each search, so the index fits the lines as they are now.
  const find = <Found extends HTMLElement>(name: string, line: number) => {
    const box = document.createElement('div')
    render(goods.form.view(), box)
    return box.querySelectorAll<Found>(name)[line]!
  }
  const type = (line: number, count: string) => {
    const field = find<HTMLInputElement>('input', line)
    field.value = count
    field.dispatchEvent(new Event('input'))
  }
  // The dialog comes later than the click and sits in the document, not in the box; so both the
  // button and the shorter list are waited for.
  const remove = async (line: number) => {
    const { length } = goods.form.lines
    find('button', line).click()
    const ok = '.weui-dialog button:last-child'
    await vi.waitFor(() => document.querySelector<HTMLElement>(ok)!.click())
    await vi.waitFor(() => expect(goods.form.lines).toHaveLength(length - 1))
  }
  return { take, counts, type, remove }
}

test('what was read counts for what was ordered; the rest has lines of its own, one for each product', () => {
  const { take, counts } = open()
  // An own product can have the number of another one's template.
  take(read(417, towel, 2), read(418, towel, 3), read(sheet, 99, 1))
  expect(counts()).toEqual(['34 24 5 5', '35 24 0 ', '35 0 1 1'])
  take(read(417, towel, 2), read(sheet, 99, 4))
  // A reading replaces the counts before it: 2 and 4, not 7 and 5.
  expect(counts()).toEqual(['34 24 2 2', '35 24 0 ', '35 0 4 4'])
})

test('typed counts stay until another number is read in their line; deleted lines come back when they are read', async () => {
  const { take, counts, type, remove } = open()
  take(read(417, towel, 2), read(420, sheet, 2))
  type(1, '9')
  take()
  // After the clear nothing counts as read, but the filled-in 2 and the typed 9 remain.
  expect(counts()).toEqual(['34 24 0 2', '35 24 0 9'])
  take(read(420, sheet, 4))
  // This reading has no towels, so their 2 is dropped; the typed 9 gives way to the 4 that were
  // read.
  expect(counts()).toEqual(['34 24 0 ', '35 24 4 4'])
  await remove(0)
  take(read(420, sheet, 5))
  expect(counts()).toEqual(['35 24 5 5'])
  take(read(417, towel, 1))
  // The towel line returns to its old place, because lines follow the order and not the time of
  // reading.
  expect(counts()).toEqual(['34 24 1 1', '35 24 0 '])
})

test('lines are known again when the order comes back in another order, also two of one product', () => {
  const [towels, sheets, more] = [detail(towel), detail(sheet, 20), detail(towel, 10)]
  const goods = new OrderedGoods({ facOrderDetailList: [towels, sheets, more] })
  goods.order = { facOrderDetailList: [{ ...sheets, outedQty: 8 }, towels, more] }
  // The sheets are found in their new place: 20 - 8 = 12. The two towel lines are told apart by
  // their sequence, giving 30 - 6 = 24 and 10 - 6 = 4.
  expect(goods.form.lines.map((line) => goods.toSend(line))).toEqual([24, 12, 4])
})
