// Clean linen on its way: the storages, the packs checked in, and the orders that send packs to a customer.
import type { RecordState } from './company'

export interface StorageInfo {
  storageId: number
  comId: number
  storageName: string
  address: string
  description: string
  state: RecordState
}

/** One pack of clean linen of one kind, counted by its chips. */
export interface WorkCheckOrder {
  id: number
  comId: number
  /** The company product. */
  productId: number
  productName: string
  totalQty: number
  /** 1 once a dispatch order has taken it. */
  orderState: 0 | 1
  createTime: string
  createUser: number
  nickname: string
}

export interface WorkOutOrderDetail {
  /** The company product. */
  productId: number
  productName: string
  /** The pack. */
  checkOrderId: number
  qty: number
}

/** Packs put together for one customer. */
export interface WorkOutOrderInfo {
  id: number
  comId: number
  cusComId: number
  cusComName: string
  cusDeptId: number
  cusDeptName: string
  totalQty: number
  createTime: string
  /** 1 once a driver has taken it over. */
  outState: 0 | 1
  state: RecordState
  workOutOrderDetailList: WorkOutOrderDetail[]
}
