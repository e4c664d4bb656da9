// What a company has ordered from a linen maker, and how much of it has been sent.
import type { SysProductId } from '#business/products'
import type { RecordState } from '#runtime'

export interface FacOrderDetail {
  productId: SysProductId
  productName: string
  spec: string
  color: string
  price: number
  qty: number
  /** Sent so far. */
  outedQty: number
}

export interface FacOrderInfo {
  id: number
  /** The maker. */
  comId: number
  cusComId: number
  cusComName: string
  totalQty: number
  outedQty: number
  note: string
  createTime: string
  state: RecordState
  facOrderDetailList: FacOrderDetail[]
}
