// Payable orders: whatever one company owes another and pays through the system.
import { addAmounts, isCode, type RecordState } from '#runtime'
import { PayState } from './payState'

/** How a payment came in: the first three online, then booked by hand, and taken from a prepaid balance. */
export type PayType = 'WEIXIN' | 'CCB' | 'HUIFU' | 'MANUAL' | 'BALANCE'

export interface OrderDetail {
  /** The billed thing: a statement, a supply order, a work order … */
  productId: number
  productInfo: { productName: string }
  createTime: string
  buyCount: number
  price: number
  /** 1 a work order, 4 a monthly statement, 12 a settlement of hotel bookings. */
  sourceType: number
}

export interface OrderPayLog {
  payAmount: number
  /** What the payment service reported back; shown in place of `payAmount` when it is set. */
  returnPayAmount?: number
  payTime: string
  payType: PayType
  nickname: string
  /** The link of a bank transfer. */
  payUrl?: string
}

export interface OrderInfo {
  orderId: number
  title: string
  orderTime: string
  /** 1 work orders, 4 bill, 5 depreciation charge, 7 and 8 instalments of a supply order. */
  orderType: number
  orderTypeName: string
  /** Who pays. */
  comId: number
  comName: string
  receiveComId: number
  receiveComName: string
  orderAmount: number
  interestAmount: number
  realPayAmount: number
  state: RecordState
  stateName: string
  /** 1 awaits payment, 2 paid, 5 cancelled, 7 went into another bill. */
  orderState: 1 | 2 | 5 | 7
  orderStateName: string
  payState: PayState
  payStateName: string
  payTime: string
  payType: PayType | ''
  updateTime: string
  note: string
  orderDetails: OrderDetail[]
  orderPayLogs: OrderPayLog[]
}

type Amounts = Partial<Pick<OrderInfo, 'orderAmount' | 'interestAmount' | 'realPayAmount'>>

/** What the order comes to with its penalty. */
export const amountDue = ({ orderAmount, interestAmount }: Amounts): number =>
  addAmounts([orderAmount, interestAmount])

export const amountOutstanding = (order: Amounts): number =>
  addAmounts([amountDue(order), -Number(order.realPayAmount || 0)])

/** Cancelled orders can't be paid, and neither can what went into another bill: it would be paid twice. */
export const isPayable = ({ payState, state, orderState }: Partial<OrderInfo>): boolean =>
  !isCode(payState, PayState.Paid) &&
  isCode(state, 1) &&
  !isCode(orderState, 5) &&
  !isCode(orderState, 7)
