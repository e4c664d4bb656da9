/*
 * Sends linen through collecting, check-in, dispatch and delivery, and checks where the pieces
 * then are, as told by the records that these steps leave. The first test moves a fake clock,
 * since a piece can become lost by waiting alone. The second takes the pieces that are missing in
 * a new world and finds them again in three ways.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { makeWorld } from '.'
import { collect } from './collecting'
import { dispatch } from './dispatching'
import { countChips } from './inventory'
import { type Chip, productFor } from './linen'
import { lostPieces } from './lostPieces'
import { checkIn, reclaim } from './register'
import { send } from './sending'
import { deliver } from './stock'
import { companyPieces, isAtCustomer, isHere } from './whereabouts'
import type { World } from './world'

// The first test replaces the system date; without this the second would run on its last day.
afterEach(() => {
  vi.useRealTimers()
})

test('of two pieces that are washed and sent one is overdue, the other lost until it is found again', () => {
  vi.setSystemTime('2024-05-10 09:00:00')
  const world = makeWorld()
  const { prepaid: customer, drivers, storekeeper } = world.cast
  const comId = storekeeper.comId
  const isTowel = ({ productName }: { productName: string }) => productName === '浴巾'
  const towel = world.companyProducts.find((each) => each.comId === comId && isTowel(each))!
  const chips = world.chips
    .where((each) => each.cusComId === customer.comId && each.productId === towel.comProductId)
    .filter(({ place }) => place === 'customer')
    .slice(0, 2)
  const [kept, lost] = chips.map(({ chipCode }) => chipCode)
  // Looked up anew at each call, so the answer fits the records and the clock of that moment.
  const find = (code = '') =>
    companyPieces(world, comId).find(({ chip }) => chip.chipCode === code)!
  const isLost = (code = '') => lostPieces(world, comId).some(({ chip }) => chip.chipCode === code)
  const fetch = () =>
    collect(world, {
      customer,
      dept: undefined,
      chips,
      newCodes: [],
      staff: [drivers[0]],
      more: {},
    })

  fetch()
  expect([isHere(find(kept)), isLost(kept)]).toEqual([true, false])
  vi.setSystemTime('2024-05-11 10:00:00')
  // Nothing was recorded since the collection 25 hours earlier; the time that passed is enough to
  // make the piece lost.
  expect(isLost(kept)).toBe(true)
  const packs = checkIn(world, storekeeper, new Map([[towel.comProductId, chips]]))
  expect(isLost(kept)).toBe(false)

  vi.setSystemTime('2024-05-11 11:00:00')
  const owner = { cusComId: customer.comId, cusDeptId: 0 }
  const dept = world.depts.find((each) => each.comId === comId && each.deptType === 1)!
  const order = send(world, dispatch(world, storekeeper, owner, packs), [drivers[0]], dept)
  // Both pieces are on the order but one code is read on arrival, so the other gets the step
  // 'missing' in place of 'sent'.
  deliver(world, order, [kept!])
  vi.setSystemTime('2024-05-31 10:00:00')
  // The piece was sent on 11 May at 11:00, an hour short of 20 full days, and still counts as 20.
  expect(find(kept)).toMatchObject({ days: 20, last: { kind: 'sent' } })
  expect([isAtCustomer(find(kept)), isLost(kept)]).toEqual([true, false])
  expect([isAtCustomer(find(lost)), isLost(lost)]).toEqual([false, true])

  fetch()
  expect([isHere(find(lost)), isLost(lost)]).toEqual([true, false])
  // No 'sent' stands between 'washed' and 'missing': neither the delivery note nor the order may
  // leave one for a piece that did not arrive.
  expect(
    find(lost)
      .life.slice(-4)
      .map(({ kind }) => kind),
  ).toEqual(['collected', 'washed', 'missing', 'collected'])

  // The inventory counts the same pieces.
  const storages = world.storages.where((each) => each.comId === comId)
  const counts = storages.flatMap(({ storageId }) =>
    countChips(world, storageId).filter((each) => each.product_name === '浴巾'),
  )
  // Added up over all storages of the company, so a piece counted in two of them would break the
  // match with companyPieces.
  const sum = (key: 'total' | 'notoutcnt' | 'getcnt') =>
    counts.reduce((result, each) => result + each[key], 0)
  const towels = companyPieces(world, comId).filter(isTowel)
  expect(towels).toHaveLength(sum('total'))
  expect(towels.filter(isHere)).toHaveLength(sum('notoutcnt') + sum('getcnt'))
})

// The first entry is both part of the title and the kind of step that must come last in each
// piece's life.
test.each<[string, (world: World, chips: Chip[]) => unknown]>([
  [
    'collected',
    (world, chips) => {
      const customer = world.companies.get(chips[0]!.cusComId)!
      const staff = [world.cast.drivers[0]]
      return collect(world, { customer, dept: undefined, chips, newCodes: [], staff, more: {} })
    },
  ],
  [
    'washed',
    (world, chips) =>
      checkIn(world, world.cast.storekeeper, new Map([[chips[0]!.productId, chips]])),
  ],
  ['reclaimed', (world, chips) => reclaim(world, world.cast.storekeeper, chips)],
])('missing linen that is %s is missing no longer, and owed to its customer', (kind, find) => {
  const world = makeWorld()
  const { comId } = world.cast.laundry
  // Kept before they are found, because the list of lost pieces is empty afterwards.
  const chips = lostPieces(world, comId).map(({ chip }) => chip)
  const [one] = chips
  const product = productFor(world, one!, one!.productId)!
  const owed = product.oweCount
  find(world, chips)
  expect(lostPieces(world, comId)).toEqual([])
  const found = companyPieces(world, comId).filter(({ chip }) => chips.includes(chip))
  expect(found.map((piece) => [isHere(piece), piece.last.kind])).toEqual(
    chips.map(() => [true, kind]),
  )
  // One product takes the whole increase, so the missing pieces of a new world must all belong to
  // the same product and customer.
  expect(product.oweCount).toBe(owed + chips.length)
})
