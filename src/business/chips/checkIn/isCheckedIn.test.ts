/*
 * Runs `isCheckedIn` against a pretended server that holds a single pack, and checks its yes or no
 * for ten pieces sent just now, nine of them of a known product.
 */
import { expect, test, vi } from 'vitest'
import { findPacks } from '#business/chips/packs'
import { format } from '#runtime'
import { isCheckedIn } from './isCheckedIn'

vi.mock(import('#runtime'), async (original) => ({
  ...(await original()),
  askDepts: async () => ({ state: 0, time: Date.now() }) as never,
}))
vi.mock(import('#business/chips/packs'), async (original) => ({
  ...(await original()),
  findPacks: vi.fn(),
}))

const codes = 'ABCDEFGHIJ'.split('')
const hours = (count: number) => new Date(Date.now() - count * 3_600_000)

// The third pack fails by its age, 30 hours against the 15 allowed. The fifth has the right total
// of 10, but of the codes sampled only J is found in it.
test.each<[string, packed: string, orderState: number, hoursAgo: number, isStored: boolean]>([
  ['exactly these pieces', 'ABCDEFGHIJ', 0, 0, true],
  ['these pieces, which a colleague has sent off', 'ABCDEFGHIJ', 1, 5, true],
  ['these pieces when they were last washed', 'ABCDEFGHIJ', 1, 30, false],
  ['all but the unknown one', 'ABCDEFGHI', 0, 0, true],
  ['as many others, and one of these by mistake', 'J123456789', 0, 0, false],
  ['some of these', 'ABC', 0, 0, false],
])('the server has a pack of %s', async (_, packed, orderState, hoursAgo, isStored) => {
  const createTime = format(hours(hoursAgo), 'yyyy-MM-dd HH:mm:ss')
  const pack = { orderState, createTime, totalQty: packed.length }
  // Ignores the start date, so that old packs reach the age check.
  vi.mocked(findPacks).mockImplementation(async (some) =>
    some.some((code) => packed.includes(code)) ? [pack as never] : [],
  )
  // Nine known pieces let a pack of 9 pass without J.
  const lines = [{ comProductId: 1, qty: 9 }, { qty: 1 }] as never
  const sent = { codes, lines, unbooked: ['J'], reading: undefined, url: '', at: Date.now() }
  expect(await isCheckedIn(sent)).toBe(isStored)
})
