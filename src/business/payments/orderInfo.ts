// Payable orders: whatever one company owes another and pays through the system.
import { addAmounts, isCode, isZero, json2parameter, type RecordState, t } from '#runtime'
import { isUnpaid, PayState } from './payState'

export const loadOrderInfo = '/order/orderInfo/ajax/loadOrderInfo'

/** How a payment came in: the first three online, then booked by hand, and taken from a prepaid balance. */
export type PayType = 'WEIXIN' | 'CCB' | 'HUIFU' | 'MANUAL' | 'BALANCE'

const payTypes: Record<PayType, string> = {
  WEIXIN: 'common.txtPayWeiXin',
  CCB: 'common.txtPayWeiXin',
  HUIFU: 'common.txtPayWeiXin',
  MANUAL: 'common.txtPayManual',
  BALANCE: 'common.txtPayBalance',
}

export const payTypeName = (payType: PayType): string =>
  t(payTypes[payType] ?? 'common.txtPayOther')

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

/** Who gets which part of a payment that is divided. */
export interface OrderShare {
  sharedMchTypeName: string
  /** In percent. */
  shareRatio: number
  payedAmount: number
  staffName?: string
  sharedMchName?: string
  /** 1 paid out; otherwise kept against what the receiver owes. */
  distributionFlag: 0 | 1
}

export interface OrderInfo {
  orderId: number
  title: string
  orderTime: string
  /** 1 work orders, 4 bill, 5 depreciation charge, 7 and 8 instalments of a supply order; the server names the others. */
  orderType: number
  orderTypeName: string
  /** The record that the order bills. */
  refId?: number
  /** Who pays. */
  comId: number
  comName: string
  receiveComId: number
  receiveComName: string
  orderAmount: number
  interestAmount: number
  realPayAmount: number
  /** The bill that comes with a statement doesn't tell it. */
  state?: RecordState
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
  /** Whether the payment is divided, and whether that has been done. */
  shareFlag: 0 | 1
  shareState: 0 | 1
  shareAmount: number
  /** 0 none, 5 there is one, 7 the washing company can begin another. */
  invoiceState: 0 | 1 | 5 | 7
  invoiceStateName: string
  invoiceId?: number
  orderDetails: OrderDetail[]
  orderPayLogs: OrderPayLog[]
}

/** What an order bills, by the numbers that these things have themselves. */
const billed =
  (sourceType: number) =>
  ({ orderDetails }: Partial<OrderInfo>): number[] =>
    (orderDetails ?? [])
      .filter((line) => isCode(line.sourceType, sourceType))
      .map(({ productId }) => productId)

export const workOrdersOn = billed(1)
export const statementsOn = billed(4)

type Amounts = Partial<Pick<OrderInfo, 'orderAmount' | 'interestAmount' | 'realPayAmount'>>

/** What the order comes to with its penalty. */
export const amountDue = ({ orderAmount, interestAmount }: Amounts): number =>
  addAmounts([orderAmount, interestAmount])

/** Nothing of a bill that was settled with less. */
export const amountOutstanding = (order: Amounts & { payState?: PayState }): number =>
  isCode(order.payState, PayState.Paid)
    ? 0
    : addAmounts([amountDue(order), -Number(order.realPayAmount || 0)])

/** The screen of an order, which pays it at once. */
export const payScreen = (orderId: unknown): string =>
  `/html/order/orderInfo/showOrderInfo.html?${json2parameter({ orderId, autoPay: 1 })}`

/** A bill that was taken back stays an active record, and only its state as an order tells. */
export const isCancelled = ({ state = 1, orderState }: Partial<OrderInfo>): boolean =>
  !isCode(state, 1) || isCode(orderState, 5)

/** None stands for it, or the washing company can begin another. */
export const hasNoInvoice = ({ invoiceState }: Partial<OrderInfo>): boolean =>
  isZero(invoiceState) || isCode(invoiceState, 7)

/** It went into another bill, and is paid with that. */
export const isTransferred = ({ orderState }: Partial<OrderInfo>): boolean => isCode(orderState, 7)

/** Once a bill went into another, what it billed would be billed a second time. */
export const canBeTakenBack = (order: Partial<OrderInfo>): boolean =>
  isUnpaid(order) && !isTransferred(order)

/**
 * Whether money can still come in for it, as far as the server knows. Cancelled orders can't be paid, and neither can
 * what went into another bill: it would be paid twice.
 */
export const isPayable = (order: Partial<OrderInfo>): boolean =>
  !isCode(order.payState, PayState.Paid) && !isCancelled(order) && !isTransferred(order)
