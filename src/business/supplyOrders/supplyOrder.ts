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

/** What is due on one day. */
export interface FacOrderPayPlan {
  id: number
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
  completeDate?: string
}

export interface FacOrderInfo {
  id: number
  /** 0 a purchase, 1 a rental. */
  orderType: 0 | 1
  /** Who sells: the maker, or the laundry that rents its linen out. */
  comId: number
  cusComId: number
  cusComName: string
  linkName: string
  linkTel: string
  linkAddress: string
  note: string
  /** 1: every piece of a purchase has a chip. */
  useChip: 0 | 1
  totalQty: number
  outedQty: number
  /** Of a purchase all that is due, with chips and interest. */
  totalAmount: number
  /** Of a purchase what is paid by instalments, with their interest; of a rental what is paid in advance for washing. */
  creditAmount: number
  /** Of a rental: what washing costs at least. */
  minWashingAmount?: number
  monthCount: MonthCount
  /** Instalments paid; the next one is due. */
  repayMonthCount: number
  payTypeName?: string
  payState: FacPayState
  /** Of a purchase, in this order: 0 made, 3 its contract signed, 1 confirmed by the maker, 2 sent, 4 received. */
  orderState: 0 | 1 | 2 | 3 | 4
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
