/*
 * Runs findOrder for a top-up order against faked answers. Each case sets what order 7 tells of
 * its packs and which state each pack is in, and expects the order's number, false, or undefined
 * where an answer fails.
 */
import { expect, test, vi } from 'vitest'
import { requestQuietly } from '#runtime'
import { findOrder } from './findOrder'
import type { PackedOrder } from './packSource'

// Only the request is replaced: isOk, isCode and rowsOf stay real, so the fake answers must have
// the shape these read.
vi.mock(import('#runtime'), async (original) => ({
  ...(await original()),
  requestQuietly: vi.fn(),
}))

/**
 * Two packs of 20 make 40, the total of the listed order; with another sum findOrder would skip it
 * before loading its details.
 */
const packs = [11, 12].map((id) => ({ id, productId: 5, productName: '床单', totalQty: 20 }))
const amounts = { workRepairOrderDetailList: [{ productId: 5, qty: 40 }] }
/**
 * With packs named, findOrder compares ids and doesn't ask for the packs' states.
 */
const naming = (...ids: number[]) => ({
  ...amounts,
  workRepairOrderChipRefList: ids.map((checkOrderId) => ({ checkOrderId })),
})

test.each<[string, order: object, states: (number | undefined)[], found: unknown]>([
  ['these packs', naming(11, 12), [1, 1], 7],
  ['as many pieces of others', naming(21, 22), [0, 0], false],
  ['as many pieces, while these are on an order', amounts, [1, 1], 7],
  ['as many pieces, while these still wait', amounts, [0, 0], false],
  ['as many pieces, while a colleague has taken one of these', amounts, [1, 0], false],
  ['as many pieces, while nobody tells of these', amounts, [1, undefined], undefined],
])('the hotel has a top-up of %s', async (_, order, states, found) => {
  vi.mocked(requestQuietly).mockImplementation(async (url, { id }: { id?: number }) => {
    const orderState = states[packs.findIndex((pack) => pack.id === id)]
    // A string instead of an answer makes findOrder return undefined, not false.
    if (url.endsWith('loadWorkCheckOrder') && orderState === undefined) return 'no network'
    const data = url.endsWith('List')
      ? { entities: [{ id: 7, totalQty: 40 }] }
      : url.endsWith('loadWorkCheckOrder')
        ? { orderState }
        : order
    return { state: 0, message: '', data } as never
  })
  const sent = { cusComId: '9', cusDeptId: '', packs } as PackedOrder
  expect(await findOrder('repair', sent)).toBe(found)
})
