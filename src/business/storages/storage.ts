// Where a company keeps its linen.
import type { RecordState } from '#runtime'

export interface StorageInfo {
  storageId: number
  comId: number
  storageName: string
  address: string
  description: string
  state: RecordState
}
