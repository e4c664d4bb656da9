// Where linen is kept, and how it comes in and moves from one storage to another.
export type {
  ProductInOrder,
  ProductInOrderDetail,
  ReceiptType,
  ReceivedProduct,
} from './receipt'
export type { StaffStorageRef, StorageInfo } from './storage'
export type { StorageTransferDetail, StorageTransferOrderInfo } from './transfer'
