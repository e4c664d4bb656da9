// Orders between two companies, which a contract settles: linen that a laundry buys of its maker, or that a hotel rents
// of its laundry together with the washing.
import type { SysProductId } from '#business/products'
import type { RecordState } from '#runtime'

/** How far a supply order or an instalment is paid. Payable orders count the other way round (`PayState`). */
export enum FacPayState {
  Unpaid = 0,
  Partly = 1,
  Paid = 2,
}

/** How many monthly instalments there are; 0 where all is paid at once. */
export type MonthCount = 0 | 6 | 12 | 24 | 36

export interface FacOrderDetail {
  /** 0 for what was added to a rental by its name. */
  productId: SysProductId | 0
  productName: string
  spec: string
  color: string
  /** Of a purchase with the chip in it. */
  price: number
  /** Of a purchase: what a piece costs with its part of the interest. */
  realPrice?: number
  /** Of a rental: what washing a piece costs. */
  washingPrice?: number
  qty: number
  /** Sent so far. */
  outedQty: number
}

/** A payment that has come in for an instalment. */
export interface FacOrderPayLog {
  repayAmount: number
  payTypeName: string
  createTime: string
  /** Who paid, or booked it. */
  nickname: string
  note?: string
  /** Of an online payment: whether it has succeeded, and with how much. */
  returnState?: 0 | 1 | 'success'
  returnAmount?: number
}

/** What is due on one day. */
export interface FacOrderPayPlan {
  id: number
  /** The supply order. */
  orderId: number
  /** 0 the first payment, then the number of the instalment. */
  planNo: number
  planDate: string
  planAmount: number
  /** Contained in the amount. */
  interest: number
  /** For paying late; it comes on top of the amount. */
  overdueInterest: number
  /** Paid so far. */
  realAmount: number
  payState: FacPayState
  /** The same in words. */
  payStateName?: string
  /** When the last payment came in. */
  completeDate?: string
  facOrderPayLogList?: FacOrderPayLog[]
}

/** An instalment that wasn't paid in time, with what is to be known of its order. */
export interface OverduePlan extends FacOrderPayPlan {
  orderDate: string
  monthCount: MonthCount
  /** The seller, and the buyer. */
  comName: string
  cusComName: string
}

/** A payment in the list of all of them, with what it was for. */
export interface PayLogFlow extends FacOrderPayLog {
  /** The supply order. */
  orderId: number
  orderInfo: FacOrderInfo
  payPlan: FacOrderPayPlan
}

export interface FacOrderInfo {
  id: number
  /** 0 a purchase, 1 a rental. */
  orderType: 0 | 1
  /** Who sells: the maker, or the laundry that rents its linen out. */
  comId: number
  comName?: string
  cusComId: number
  cusComName: string
  linkName: string
  linkTel: string
  linkAddress: string
  note: string
  /** 1: every piece of a purchase has a chip. */
  useChip: 0 | 1
  useChipName?: string
  totalQty: number
  outedQty: number
  /** Of a purchase all that is due, with chips and interest. */
  totalAmount: number
  /** Of a purchase what is paid by instalments, with their interest; of a rental what is paid in advance for washing. */
  creditAmount: number
  /** Of a rental: what washing costs at least. */
  minWashingAmount?: number
  monthCount: MonthCount
  /** Instalments paid so far, without the first payment. */
  repayMonthCount: number
  /** Whether it is paid at once or by instalments, in words. */
  payTypeName?: string
  payState: FacPayState
  payStateName?: string
  /** Of a purchase, in this order: 0 made, 3 its contract signed, 1 confirmed by the maker, 2 sent, 4 received. */
  orderState: 0 | 1 | 2 | 3 | 4
  orderStateName?: string
  signTime?: string
  /** The maker's own number for it. */
  erpNo?: string
  /** A photo of the waybill. */
  expressPic?: string
  createTime: string
  state: RecordState
  facOrderDetailList: FacOrderDetail[]
  facOrderPayPlanList: FacOrderPayPlan[]
}
