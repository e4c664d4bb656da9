// Linen that was counted at a customer. A count is for information: it changes no stock.
import type { ComProductId } from '#business/products'
import type { RecordState } from '#runtime'

export interface StgCheckOrderDetail {
  /** Empty for pieces of which nobody knows what they are. */
  productId: ComProductId | ''
  productName: string
  /** Pieces whose chips were read. */
  scanQty: number
  /** Pieces that people counted. */
  checkQty: number
}

export interface StgCheckOrderInfo {
  id: number
  checkDate: string
  cusComId: number
  cusComName: string
  /** 0 for the customer as a whole. */
  cusDeptId: number
  cusDeptName: string
  storageId: number
  /** 1: approved, and final. */
  checkState: 0 | 1
  comType: string
  totalQty: number
  /** Who counted. */
  nickname: string
  state: RecordState
  stgCheckOrderDetailList: StgCheckOrderDetail[]
}
