// Linen that was read when it was back at the laundry, though nobody had written down that it was collected.
import { Table } from './table'

interface Reclaim {
  id: number
  cusComId: number
  createTime: string
  chipCodes: string[]
}

export interface Reclaims {
  reclaims: Table<Reclaim, 'id'>
}

export const noReclaims = (): Reclaims => ({ reclaims: new Table<Reclaim, 'id'>('id', 870001) })
