// Single pieces of linen, known by their chips, and the packs that are checked in.
import type { ComProductId, SysProductId } from '#business/products'
import type { RecordState } from '#runtime'

/** A registered chip: one piece of linen. */
export interface ProductChipInfo {
  /** 24 hexadecimal digits in capitals. */
  chipCode: string
  /** 0 until the chip is booked in. */
  productId: ComProductId
  refSysProductId: SysProductId
  /** The storage it is booked into; 0 for none. */
  storageId: number
  /** 3: scrapped. */
  state: RecordState
}

/** One pack of clean linen of one kind, counted by its chips. */
export interface WorkCheckOrder {
  id: number
  comId: number
  productId: ComProductId
  productName: string
  totalQty: number
  /** 1 once a dispatch order has taken it. */
  orderState: 0 | 1
  createTime: string
  createUser: number
  nickname: string
}
