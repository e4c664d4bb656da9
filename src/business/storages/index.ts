// Where linen is kept, and how it moves from one storage to another.
export type { StaffStorageRef, StorageInfo } from './storage'
export type { StorageTransferDetail, StorageTransferOrderInfo } from './transfer'
