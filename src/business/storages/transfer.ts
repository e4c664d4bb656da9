// Linen that moves from one storage of a company to another: sent out of the one, then booked into the other.
import type { ComProductId } from '#business/products'
import type { RecordState } from '#runtime'

export interface StorageTransferDetail {
  refProductId: ComProductId
  productName: string
  qty: number
}

export interface StorageTransferOrderInfo {
  id: number
  outStorageId: number
  outStorageName: string
  inStorageId: number
  inStorageName: string
  /** 0: entered by hand. */
  sourceType: number
  /** 0 created, 1 sent out and on its way, 2 booked in. */
  orderState: 0 | 1 | 2
  orderStateName: string
  qty: number
  note: string
  createTime: string
  state: RecordState
  storageTransferOrderDetailList: StorageTransferDetail[]
}
