// Where linen is kept, how it comes in and moves from one storage to another, and how it is counted.
export type {
  ProductInOrder,
  ProductInOrderDetail,
  ReceiptType,
  ReceivedProduct,
} from './receipt'
export type { StgCheckOrderDetail, StgCheckOrderInfo } from './stockCheck'
export type { StaffStorageRef, StorageInfo } from './storage'
export type { StorageTransferDetail, StorageTransferOrderInfo } from './transfer'
