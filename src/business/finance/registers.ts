// What the server writes down by itself.

/** What a washing company has billed its customers in a month; it signs for it. */
export interface FinBillCheckInfo {
  id: number
  comId: number
  comName: string
  billNo: string
  /** 1 a month's bills; the others are bills of another kind. */
  billType: number
  /** A date within the month. */
  billMonth: string
  totalAmount: number
  interestAmount: number
  payedAmount: number
  customerQty: number
  /** 0 not sent, 1 sent, 2 signed for. */
  billState: 0 | 1 | 2
  receiveUser: string
  receiveUserName: string
  receiveTime: string
  /** The signature as a data address. */
  signContent: string
  createTime: string
  /** The bills as they stood then, as JSON. */
  billData: string
}

/** Interest on an instalment of a purchase that a laundry got back. */
export interface FinFacOrderRebateInterestLog {
  id: number
  comId: number
  facOrderId: number
  facOrderTitle: string
  /** How many instalments the purchase has. */
  facOrderMonthCount: number
  facPlanId: number
  facPlanTitle: string
  planAmount: number
  planInterest: number
  returnInterest: number
  returnTime: string
}

/** A payment on a payable order. */
export interface TransactionLog {
  id: number
  title: string
  /** As that of the payable order. */
  orderType: number
  orderTypeName: string
  /** Who receives it, and who pays. */
  comName: string
  cusComName: string
  orderTime: string
  payTime: string
  payType: string
  orderAmount: number
  interestAmount: number
  payAmount: number
  feeAmount: number
}

/** Money that was paid into the WeChat balance of somebody on a company's staff. */
export interface FinTransferPayLog {
  id: number
  comId: number
  staffId: number
  /** Who this is to WeChat. */
  openId: string
  refOrderId: string
  totalAmount: number
  /** After tax. */
  payAmount: number
  payTax: number
  createTime: string
  /** What the payment service says. */
  returnState: string
  returnTime: string
}

/** A paid order among those of all companies; the server names its fields in another way here. */
export interface PaidOrder {
  pay_no: string
  title: string
  receive_com_name: string
  cus_com_name: string
  order_amount: number
  pay_amount: number
  pay_time: string
  pay_type: string
}

export interface PaidMonthlyBill extends Omit<PaidOrder, 'pay_no' | 'pay_amount'> {
  order_id: number
  interest_amount: number
  return_pay_amount: number
}
