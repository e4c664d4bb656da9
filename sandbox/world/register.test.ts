/*
 * Walks one fresh world through reading codes, packing pieces and moving them to another product,
 * each step building on what the one before left behind.
 */
import { expect, test } from 'vitest'
import { makeWorld } from '.'
import { checkIn, moveChips, packed, sortByProduct } from './register'

test('pieces are known in small letters too; scrapped and new ones are not, until they are booked in', () => {
  const world = makeWorld()
  const { cast, chips } = world
  const own = chips.where((chip) => chip.cusComId === 0)
  const here = own.filter((chip) => chip.state === 1 && chip.place === 'storage').slice(0, 2)
  const scrapped = own.find((chip) => chip.state === 3)!
  const away = own.find((chip) => chip.place === 'customer')!
  const codes = [...here, scrapped, away].map(({ chipCode }) => chipCode.toLowerCase())

  // `codes[0]` is sent twice, but its piece is expected only once, as distinct folds repeats.
  const read = sortByProduct(world, [...codes, 'NEW000000001', codes[0]!])
  const unknown = [scrapped.chipCode, 'NEW000000001']
  expect(read).toMatchObject({ unknown, unbooked: unknown, out: [away] })
  expect([...read.kinds.values()].flat()).toEqual([...here, away])

  // A pack goes by what its pieces are.
  const [pack] = checkIn(world, cast.storekeeper, new Map([[here[0]!.productId, here]]))
  expect(packed(world, [here[1]!.chipCode, away.chipCode])).toEqual([here[1]!.chipCode])
  const other = world.companyProducts.find((each) => each.productName === '台布')!
  const to = { productId: other.comProductId, refSysProductId: 0 }
  const from = here[0]!.productId
  expect(moveChips(world, [here[1]!.chipCode], from, to)).toBe(1)
  // Leaves out packs with lower ids, made before this one. Moving one of its two pieces splits it
  // into 1 and 1.
  const sizes = () => world.packs.where((each) => each.id >= pack!.id).map((each) => each.totalQty)
  expect(sizes()).toEqual([1, 1])
  expect(pack!.productName).not.toBe('台布')
  // No other piece is left in the pack, so it isn't split again but takes the new product itself.
  moveChips(world, [here[0]!.chipCode], from, to)
  expect(pack!.productName).toBe('台布')
})
