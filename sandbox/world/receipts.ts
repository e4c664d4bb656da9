// Goods receipts: linen that was booked into a storage, each as one product.

import type { ProductChipInfo } from '#business/chips'
import { type Calendar, now } from './calendar'
import type { Linen } from './linen'
import type { People, Person } from './people'
import { groupBy, Table } from './table'

export interface GoodsReceipt extends Pick<ProductChipInfo, 'productId' | 'storageId'> {
  inOrderId: number
  comId: number
  totalCount: number
  createTime: string
  nickname: string
  chipCodes: string[]
}

export interface Receipts {
  receipts: Table<GoodsReceipt, 'inOrderId'>
}

/** The linen that the washing company lends to anybody was bought a year ago. */
export function makeReceipts({ cast }: People, linen: Linen, calendar: Calendar): Receipts {
  const receipts = new Table<GoodsReceipt, 'inOrderId'>('inOrderId', 40001)
  const { comId } = cast.laundry
  const own = linen.chips.where((chip) => chip.cusComId === 0 && chip.storageId !== 0)
  for (const [productId, pieces] of groupBy(own, (chip) => chip.productId)) {
    receipts.add({
      ...{ comId, productId, storageId: pieces[0]!.storageId, totalCount: pieces.length },
      createTime: calendar.time(365, '10:20:00'),
      nickname: cast.storekeeper.nickname,
      chipCodes: pieces.map(({ chipCode }) => chipCode),
    })
  }
  return { receipts }
}

/** Pieces become known as a product, and lie in a storage from now on. Whom they belong to stays as it was. */
export function bookIn(
  { chips, receipts }: Linen & Receipts,
  staff: Person,
  chipCodes: string[],
  as: Pick<ProductChipInfo, 'productId' | 'refSysProductId' | 'storageId'>,
): GoodsReceipt {
  const { comId, nickname } = staff
  for (const chipCode of chipCodes) {
    const { cusComId = 0, cusDeptId = 0 } = chips.get(chipCode) ?? {}
    const here = { state: 1, place: 'storage', atComId: comId } as const
    chips.put({ chipCode, cusComId, cusDeptId, ...here, ...as })
  }
  const { productId, storageId } = as
  const order = { comId, productId, storageId, totalCount: chipCodes.length, chipCodes }
  return receipts.add({ ...order, createTime: now(), nickname })
}
