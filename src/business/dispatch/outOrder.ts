// Packs of clean linen put together for a customer.
import type { ComProductId } from '#business/products'
import type { RecordState } from '#runtime'

export interface WorkOutOrderDetail {
  productId: ComProductId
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
