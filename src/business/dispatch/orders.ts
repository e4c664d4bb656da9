// Packs of clean linen put together for a customer.
import type { ComProductId } from '#business/products'
import type { RecordState } from '#runtime'

/** What every order of packs tells, whatever it is for. */
export interface PackOrder {
  id: number
  comId: number
  cusComId: number
  cusComName: string
  /** 0 for the customer as a whole. */
  cusDeptId: number
  cusDeptName: string
  totalQty: number
  createTime: string
  createUser: number
  nickname: string
  /** 1 once it has left the laundry. */
  outState: 0 | 1
  state: RecordState
}

export interface WorkOutOrderDetail {
  productId: ComProductId
  productName: string
  /** The pack. */
  checkOrderId: number
  qty: number
}

/** Packs that a driver takes over and brings to the customer. */
export interface WorkOutOrderInfo extends PackOrder {
  workOutOrderDetailList: WorkOutOrderDetail[]
}

/** All packs of one product. */
export type WorkRepairOrderDetail = Omit<WorkOutOrderDetail, 'checkOrderId'>

/** Packs that top up what the customer has. Nobody takes it over. */
export interface WorkRepairOrderInfo extends PackOrder {
  workRepairOrderDetailList: WorkRepairOrderDetail[]
  workRepairOrderChipRefList: Pick<WorkOutOrderDetail, 'checkOrderId'>[]
}

/** Either kind of order: what one of them lacks, the other one has. */
export type AnyPackOrder = PackOrder &
  Partial<Pick<WorkOutOrderInfo, 'workOutOrderDetailList'>> &
  Partial<Pick<WorkRepairOrderInfo, 'workRepairOrderDetailList' | 'workRepairOrderChipRefList'>>
