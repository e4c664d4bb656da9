// Work orders: each records one collection of soiled linen from a customer or one delivery of clean linen to it.
import type { ComProductId, ProductId, SysProductId } from '#business/products'
import type { RecordState } from '#runtime'

/** 0 not yet decided, 1 agreed, 2 refused. */
export type CheckState = 0 | 1 | 2

export interface WorkOrderDetail {
  /** 0 for none. */
  productId: ProductId
  productName: string
  refProductId: ComProductId
  refSysProductId: SysProductId
  spec: string
  color: string
  /** Pieces collected or sent. */
  getCount: number
  /** Of a manual collection the pieces to wash again; of a manual delivery what is owed after it. */
  oweCount: number
  /** Pieces counted at check-in, or arrived at the customer. */
  realCount: number
}

export interface WorkOrderStaff {
  staffId: number
  nickname: string
  loginName: string
}

export interface WorkOrderLog {
  createTime: string
  deptName: string
  nickname: string
  /** Empty for what the system did. */
  loginName: string
  note: string
  gps: string
  /** 1: also shown to the customer. */
  showTel: 0 | 1
}

export interface WorkOrderInfo {
  orderId: number
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  /** 0 for the whole customer. */
  cusDeptId: number
  cusDeptName: string
  cusAddress: string
  /** 0 collection, 1 delivery. */
  orderType: 0 | 1
  /** 1: pieces that come back to be washed again. */
  washingType: 0 | 1
  /** 0 by hand, 1 and 3 by chip reader, 2 from a dispatch order, 4 from linen booked back into storage, 5 counted. */
  sourceType: 0 | 1 | 2 | 3 | 4 | 5
  state: RecordState
  /** Of a delivery: 1 once it has arrived. */
  orderState: 0 | 1
  orderStateName: string
  /** Application to edit: 0 none, 1 applied, 2 agreed, 3 refused. */
  applyState: 0 | 1 | 2 | 3
  applyReason: string
  checkNote: string
  payState: 0 | 1
  /** 1: the customer pays it online. */
  needPay: 0 | 1
  /** 1: billed monthly. */
  billType: 0 | 1
  washingAmount: number
  orderDate: string
  createTime: string
  createUser: number
  submitDeptId: number
  submitDeptName: string
  totalQty?: number
  /** Pieces read by the reader. */
  scanedQty: number
  realQty?: number
  gps: string
  /** Addresses of photos, joined by commas. */
  orderImage: string
  note: string
  assistList?: WorkOrderStaff[]
  workOrderDetailList?: WorkOrderDetail[]
  logList?: WorkOrderLog[]
}

/** A work order handed to a department for approval, with those who share its wage. */
export interface SubmitOrder {
  submitId: number
  orderId: number
  checkState: CheckState
  checkStateName: string
  checkUserId: number
  checkUserName?: string
  checkDeptName: string
  checkTime: string
  checkNote: string
  /** Set once the customer has confirmed the order. */
  cusCheckUserId?: number
  cusCheckUserName?: string
  cusCheckTime?: string
  cusCheckNote?: string
  workAmount: number
  workerCount: number
  staffList: { staffInfo: WorkOrderStaff; staffName: string }[]
}
