// A delivery note: goods that leave a storage for a customer, who signs for them or books them into a storage of its own.
import type { ContractState } from '#business/contracts'
import type { ComProductId } from '#business/products'
import type { RecordState } from '#runtime'

/** 0 stock delivery, 1 transfer, 2 new goods, 3 after a stock check. */
type NoteType = 0 | 1 | 2 | 3

/** Goes 0 created, 1 out of storage, 3 its receipt is being signed, 2 partly received, 4 fully received. */
type NoteState = 0 | 1 | 2 | 3 | 4

interface Kept {
  id: number
  /** The company that issues it. */
  comId: number
  note: string
  createTime: string
  createUser: number
  updateTime: string
  updateUser: number
  state: RecordState
}

export interface ContractOrderInfo extends Kept {
  comName: string
  storageId: number
  storageName: string
  cusComId: number
  cusComName: string
  /** 0 for the customer as a whole. */
  cusDeptId: number
  cusDeptName: string
  /** The customer's name in law, for the receipt. */
  cusCredentialName: string
  orderDate: string
  orderType: NoteType
  orderTypeName: string
  orderState: NoteState
  orderStateName: string
  /** 0 written by hand; anything else was read by chips. */
  sourceType: number
  totalQty: number
  receivedQty: number
  /** 1: what is delivered counts for the washing fee. */
  feeFlag: 0 | 1
  /** The note that this one has become a part of; 0 for none. */
  mergeToOrderId: number
  /** The supply order that it ships; 0 for none. */
  refFacOrderId: number
  /** Who made it up. */
  nickname: string
  /** Who takes the goods out; 0 until somebody has claimed it. */
  staffId: number
  sendStaffName: string
  sendTime: string
  /** 0 until somebody has signed for it by hand. */
  receiveStaffId: number
  receiveStaffName: string
  receiveTime: string
  /** A picture as a data address. */
  signContent: string
  /** Of its receipt. */
  contractState: ContractState
  contractOrderDetailList: ContractOrderDetail[]
  /** In lists: the names of its products. They can carry markup. */
  productNames?: string
  cusCompanyInfo?: { comName: string }
  /** In lists: who has claimed it. */
  staffInfo?: { nickname: string }
  /** For those who receive it: what has been done with it. */
  logList?: { createTime: string; note: string }[]
}

/** The list of those that leave a storage. */
export const notesOf = (storageId?: string | number | null): string =>
  `/html/storage/productOutOrder/listProductOutOrder.html?storageId=${storageId ?? ''}`

/** A line of a note: one product. */
export interface ContractOrderDetail extends Kept {
  orderId: number
  productId: ComProductId
  /** Can carry markup. */
  productName: string
  skuId: number
  skuName: string
  spec: string
  color: string
  unit: string
  /** Pieces that were read, or of a note by hand those sent. */
  qty: number
  /** Pieces sent. */
  realQty: number
  price: number
  /** 0: nobody knows which pieces these are. */
  sourceType: number
  /** In lists. */
  productInfo?: { productName: string }
}

/** How much of a line was sent. Of what was counted by hand the server may know only one of the two figures. */
export const sentOf = ({ realQty, qty }: Pick<ContractOrderDetail, 'realQty' | 'qty'>): number =>
  Number(realQty) || Number(qty) || 0

/** A piece of linen on a line. */
export interface ContractOrderChipDetail extends Kept {
  detailId: number
  chipCode: string
  /** 0 in the storage, 1 out. */
  chipState: 0 | 1
}

/** Several notes of one customer that are signed for as one. */
export interface ContractSendOrderInfo {
  id: number
  orderNo: string
  cusComId: number
  cusComName: string
  deliveryDate: string
  receiveDate: string
  /** How many notes stand on it. */
  totalQty: number
  /** 1: can be signed for. */
  orderState: number
  comId: number
  createTime: string
  createUser: number
  updateTime: string
  state: RecordState
  contractSendOrderDetailList: ContractSendOrderDetail[]
}

export interface ContractSendOrderDetail {
  product_id: ComProductId
  productName: string
  spec: string
  unit: string
  qty: number
  /** Absent while nobody has named one. */
  price?: number
}
