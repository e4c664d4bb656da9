// Where a company keeps its linen, and who looks after it.
import type { RecordState } from '#runtime'

/** What receipts, delivery notes, transfers, stock checks and chips call a storage by. */
export interface StorageInfo {
  storageId: number
  comId: number
  storageName: string
  address: string
  description: string
  /** 3: merged into another storage. */
  state: RecordState
}

/** A member of staff who keeps a storage; at most one for each person and storage. */
export interface StaffStorageRef {
  id: number
  storageId: number
  staffId: number
  nickname: string
  loginName: string
  state: RecordState
}
