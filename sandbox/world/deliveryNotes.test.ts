/*
 * Plays delivery notes through from issue to arrival, merging and deletion, and checks the stock
 * after each step. Every test builds a fresh world through `stageFor`, so goods moved in one don't
 * show up in another. Stock is compared with a count taken beforehand, not with fixed numbers, so
 * the seeded amounts may change as long as enough is there.
 */
import { expect, test } from 'vitest'
import { makeWorld } from '.'
import { bookInNote } from './arrival'
import { chipsOn, goodsOn, issue, linesOf, merge, wanted, withdraw } from './deliveryNotes'
import { countGoods } from './inventory'
import type { Note } from './notes'

const stageFor = () => {
  const world = makeWorld()
  const { maker, laundry, storekeeper, manager } = world.cast
  const storageOf = (comId: number) =>
    world.storages.find((each) => each.comId === comId)!.storageId
  const [from, to] = [storageOf(maker.comId), storageOf(laundry.comId)]
  const kind = (name: string) =>
    world.companyProducts.find((each) => each.comId === maker.comId && each.productName === name)!
  // A product that the storage doesn't list counts as 0.
  const inStock = (storageId: number, name: string) =>
    countGoods(world, storageId).find(({ productName }) => productName === name)?.systemQty ?? 0
  // A note takes its `comId` from whoever issues it, and returned chips are placed at that
  // company. So the seller has to belong to the maker, whose storage the goods leave.
  const seller = { ...manager, comId: maker.comId }
  // No chips are named, so `issue` picks the pieces itself. When stock is short it answers a
  // product in spite of the cast, which the merging test relies on.
  const send = (name: string, count: number) => {
    const here = { storageId: from, cusComId: laundry.comId }
    return issue(world, seller, here, [wanted(kind(name), [], count)]) as Note
  }
  return { world, from, to, kind, inStock, seller, send, laundry, storekeeper }
}

test('what leaves one storage arrives in the other, first a part and then the rest', () => {
  const { world, from, to, inStock, send, storekeeper } = stageFor()
  const before = [inStock(from, '浴巾'), inStock(to, '浴巾')]
  const note = send('浴巾', 5)
  expect(inStock(from, '浴巾')).toBe(before[0]! - 5)

  const [line] = linesOf(world, note)
  const codes = chipsOn(world, line!).map(({ chipCode }) => chipCode)
  // Two of the five pieces are read. Reading the same two again books nothing, and booking without
  // codes takes the remaining three.
  const readCodes = new Set(codes.slice(0, 2))
  expect(bookInNote(world, storekeeper, note, { storageId: to, readCodes })).toBe(2)
  expect(note).toMatchObject({ orderState: 2, receivedQty: 2 })
  expect(bookInNote(world, storekeeper, note, { storageId: to, readCodes })).toBe(0)
  expect(bookInNote(world, storekeeper, note, { storageId: to })).toBe(3)
  expect(note).toMatchObject({ orderState: 4, receivedQty: 5 })
  expect(inStock(to, '浴巾')).toBe(before[1]! + 5)
})

test('merged notes move nothing twice, and a deleted one brings back what has not arrived', () => {
  const { world, from, inStock, seller, send, laundry } = stageFor()
  const before = inStock(from, '枕套')
  const parts = [send('枕套', 3), send('枕套', 4)]
  // Both notes carry the same product, so they give a single line of 3 + 4 = 7 pieces, which is
  // then cut to 6.
  const lines = goodsOn(world, parts)
  lines[0]!.realQty = 6
  const here = { storageId: from, cusComId: laundry.comId }
  const merged = merge(world, seller, parts, here, lines) as Note
  expect(merged.totalQty).toBe(6)
  expect(inStock(from, '枕套')).toBe(before - 6)

  // The 6 come back, but both parts stand for themselves again and send out their 3 and 4, hence 7
  // missing.
  withdraw(world, merged)
  expect(inStock(from, '枕套')).toBe(before - 7)
  for (const part of parts) withdraw(world, part)
  expect(inStock(from, '枕套')).toBe(before)
  // More than there is can't go.
  expect(send('枕套', before + 1)).toMatchObject({
    productName: '枕套',
    comProductId: expect.anything(),
  })
  // `issue` looks for enough pieces before it adds or moves anything, so a refusal leaves the
  // stock as it was.
  expect(inStock(from, '枕套')).toBe(before)
})

test('an order counts what was sent for it, until the note is deleted', () => {
  const { world } = stageFor()
  // The product is above 0 only for a note that belongs to an order and has partly or wholly
  // arrived.
  const note = world.notes.find(
    ({ refFacOrderId, receivedQty }) => refFacOrderId * receivedQty > 0,
  )!
  const order = world.supplyOrders.get(note.refFacOrderId)!
  expect(order).toMatchObject({ outedQty: note.totalQty })
  withdraw(world, note)
  // Only what is still on its way is taken back: of 10 sent with 4 received, 6 are subtracted and
  // the order keeps 4.
  expect(order).toMatchObject({ outedQty: note.receivedQty })
})
