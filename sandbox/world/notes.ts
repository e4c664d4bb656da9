// What is known of delivery notes, and what belongs to them.
import type { ContractInfo, SavedSigner } from '#business/contracts'
import type {
  ContractOrderChipDetail,
  ContractOrderDetail,
  ContractOrderInfo,
  ContractSendOrderInfo,
} from '#business/deliveryNotes'
import type { FacOrderInfo } from '#business/supplyOrders'
import { Table } from './table'

/** As it is stored; its lines and names are looked up. */
export type Note = Omit<
  ContractOrderInfo,
  | 'contractOrderDetailList'
  | 'orderTypeName'
  | 'orderStateName'
  | 'productNames'
  | 'cusCompanyInfo'
  | 'staffInfo'
  | 'comName'
> & { logList: { createTime: string; note: string }[] }

export interface NoteLine extends ContractOrderDetail {
  /** Pieces that have arrived at the customer. */
  receivedQty: number
}

export interface NoteChip extends ContractOrderChipDetail {
  hasArrived: boolean
}

/** As the platform for signing knows it. */
export interface Contract extends ContractInfo {
  /** Whether each party has signed. */
  signed: [boolean, boolean]
  /** Whoever drew it up. */
  createUser: number
}

export interface Delivering {
  notes: Table<Note, 'id'>
  noteLines: Table<NoteLine, 'id'>
  noteChips: Table<NoteChip, 'id'>
  contracts: Table<Contract, 'id'>
  /** Who has signed for others before, with the company that entered them. */
  signers: Table<SavedSigner & { comId: number }, 'id'>
  sendLists: Table<ContractSendOrderInfo, 'id'>
  supplyOrders: Table<FacOrderInfo, 'id'>
}

export const noDeliveries = (): Delivering => ({
  notes: new Table<Note, 'id'>('id', 700001),
  noteLines: new Table<NoteLine, 'id'>('id', 710001),
  noteChips: new Table<NoteChip, 'id'>('id', 720001),
  contracts: new Table<Contract, 'id'>('id', 2601),
  signers: new Table<SavedSigner & { comId: number }, 'id'>('id', 2701),
  sendLists: new Table<ContractSendOrderInfo, 'id'>('id', 2801),
  supplyOrders: new Table<FacOrderInfo, 'id'>('id', 2901),
})
