// Goods receipts: linen that was booked into a storage, by its chips or counted by hand.

import type { ProductChipInfo } from '#business/chips'
import type { CompanyProductInfo } from '#business/products'
import type { ProductInOrder, ProductInOrderDetail, ReceiptType } from '#business/storages'
import { type Calendar, now } from './calendar'
import type { Linen } from './linen'
import type { People, Person } from './people'
import { groupBy, Table } from './table'

export interface GoodsReceipt extends ProductInOrder {
  comId: number
  /** None of what was counted by hand. */
  chipCodes: string[]
}

/** Linen without chips: how many pieces of a product lie in a storage. */
interface LooseLinen extends Pick<ProductChipInfo, 'productId' | 'storageId'> {
  id: number
  qty: number
}

export interface Receipts {
  receipts: Table<GoodsReceipt, 'inOrderId'>
  loose: Table<LooseLinen, 'id'>
}

const typeNames: Record<ReceiptType, string> = {
  0: '采购入库',
  1: '调拨入库',
  2: '回收入库',
  4: '洗净单入库',
}

export const receivedLine = (
  { comProductId, productName, spec, color, unit, refSysProductId, costPrice }: CompanyProductInfo,
  qty: number,
  price = costPrice,
): ProductInOrderDetail => ({
  productId: comProductId,
  productName,
  spec,
  color,
  unit,
  refSysProductId,
  price,
  qty,
  sort: 0,
})

type Given = Pick<GoodsReceipt, 'storageId' | 'detailList'> & Partial<GoodsReceipt>

export function newReceipt(
  { comId, nickname }: Pick<Person, 'comId' | 'nickname'>,
  { detailList, orderType = 0, ...given }: Given,
): Omit<GoodsReceipt, 'inOrderId'> {
  return {
    comId,
    nickname,
    orderType,
    orderTypeName: typeNames[orderType],
    sourceType: given.chipCodes ? 1 : 0,
    cusComId: 0,
    cusComName: '',
    cusDeptId: 0,
    cusDeptName: '',
    totalCount: detailList.reduce((sum, { qty }) => sum + qty, 0),
    orderState: 0,
    genWorkOrderFlag: 0,
    note: '',
    createTime: now(),
    productNames: detailList.map(({ productName }) => productName).join('，'),
    diffQty: 0,
    state: 1,
    detailList: detailList.map((line, sort) => ({ ...line, sort })),
    chipCodes: [],
    ...given,
  }
}

/** The washing company bought its linen a year ago, and some kinds without chips since; the maker makes its own. */
export function makeReceipts({ cast }: People, linen: Linen, calendar: Calendar): Receipts {
  const goods: Receipts = {
    receipts: new Table<GoodsReceipt, 'inOrderId'>('inOrderId', 40001),
    loose: new Table<LooseLinen, 'id'>('id', 1501),
  }
  const { laundry, maker, storekeeper } = cast
  const owners = [
    { comId: laundry.comId, nickname: storekeeper.nickname, daysAgo: 365 },
    { comId: maker.comId, nickname: '', daysAgo: 30 },
  ]
  for (const { daysAgo, ...staff } of owners) {
    const storages = linen.storages.where(({ comId }) => comId === staff.comId)
    const isOwn = (id: number) => storages.some(({ storageId }) => storageId === id)
    const own = linen.chips.where((chip) => chip.cusComId === 0 && isOwn(chip.storageId))
    for (const [productId, pieces] of groupBy(own, (chip) => chip.productId)) {
      const product = linen.companyProducts.get(productId)!
      goods.receipts.add(
        newReceipt(staff, {
          storageId: pieces[0]!.storageId,
          detailList: [receivedLine(product, pieces.length)],
          createTime: calendar.time(daysAgo, '10:20:00'),
          // Half of what the maker has made is sold.
          orderState: goods.receipts.rows.length % 2 ? 1 : 0,
          chipCodes: pieces.map(({ chipCode }) => chipCode),
        }),
      )
    }
  }
  const kinds = linen.companyProducts.where(
    ({ comId, workType, unit }) => comId === laundry.comId && workType === 1 && unit !== '公斤',
  )
  const [{ storageId } = { storageId: 0 }] = linen.storages.rows
  countIn({ ...linen, ...goods }, owners[0]!, {
    storageId,
    detailList: kinds.map((kind, index) => receivedLine(kind, 200 - index * 30)),
    createTime: calendar.time(6, '15:40:00'),
    note: '餐厅布草',
  })
  return goods
}

/** Pieces become known as a product, and lie in a storage from now on. Whom they belong to stays as it was. */
export function bookIn(
  { chips, companyProducts, receipts }: Linen & Receipts,
  staff: Person,
  chipCodes: string[],
  as: Pick<ProductChipInfo, 'productId' | 'refSysProductId' | 'storageId'>,
  { price, ...more }: Partial<GoodsReceipt> & { price?: number } = {},
): GoodsReceipt {
  for (const chipCode of chipCodes) {
    const { cusComId = 0, cusDeptId = 0 } = chips.get(chipCode) ?? {}
    const here = { state: 1, place: 'storage', atComId: staff.comId } as const
    chips.put({ chipCode, cusComId, cusDeptId, ...here, ...as })
  }
  const product = companyProducts.get(as.productId)!
  const detailList = [receivedLine(product, chipCodes.length, price)]
  return receipts.add(
    newReceipt(staff, { storageId: as.storageId, detailList, chipCodes, ...more }),
  )
}

/** Linen without chips comes in as it was counted. */
export function countIn(
  world: Receipts,
  staff: Pick<Person, 'comId' | 'nickname'>,
  given: Given,
): GoodsReceipt {
  for (const { productId, qty } of given.detailList) {
    changeLoose(world, given.storageId, productId, qty)
  }
  return world.receipts.add(newReceipt(staff, given))
}

/** Linen that a customer gives back is anybody's again. */
export function takeBack(
  { chips, companyProducts, receipts }: Linen & Receipts,
  staff: Person,
  chipCodes: string[],
  given: Omit<Given, 'detailList'>,
): GoodsReceipt {
  const pieces = chipCodes.map((code) => chips.get(code)!)
  const here = { storageId: given.storageId, place: 'storage', atComId: staff.comId } as const
  // What is collected with a work order is washed for its customer.
  const owner = given.genWorkOrderFlag ? {} : { cusComId: 0, cusDeptId: 0 }
  for (const chip of pieces) Object.assign(chip, here, owner)
  const detailList = [...groupBy(pieces, ({ productId }) => productId)].map(([id, pile]) =>
    receivedLine(companyProducts.get(id)!, pile.length),
  )
  return receipts.add(newReceipt(staff, { orderType: 2, ...given, detailList, chipCodes }))
}

/** Takes a receipt back, unless what it brought isn't all there any more. */
export function undoReceipt(world: Linen & Receipts, receipt: GoodsReceipt): boolean {
  const { storageId, chipCodes, detailList } = receipt
  const isHere = (code: string) => {
    const chip = world.chips.get(code)
    return chip?.storageId === storageId && chip.place === 'storage' && chip.state === 1
  }
  const isThere = chipCodes.length
    ? chipCodes.every(isHere)
    : detailList.every(({ productId, qty }) => looseIn(world, storageId, productId) >= qty)
  if (!isThere) return false
  for (const code of chipCodes) Object.assign(world.chips.get(code)!, { state: 3, storageId: 0 })
  if (!chipCodes.length) {
    for (const { productId, qty } of detailList) changeLoose(world, storageId, productId, -qty)
  }
  receipt.state = 3
  return true
}

const pileOf = ({ loose }: Receipts, storageId: number, productId: number) =>
  loose.find((pile) => pile.storageId === storageId && pile.productId === productId)

export const looseIn = (world: Receipts, storageId: number, productId: number): number =>
  pileOf(world, storageId, productId)?.qty ?? 0

/** Linen without chips comes into a storage, or leaves it. */
export function changeLoose(world: Receipts, storageId: number, productId: number, by: number) {
  const pile = pileOf(world, storageId, productId)
  if (pile) pile.qty += by
  else world.loose.add({ storageId, productId, qty: by })
}
