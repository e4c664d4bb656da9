// What becomes of a paid bill: one record for each who receives a share of it.
import type { RecordState } from '#runtime'

/** 0 a distributor, 1 a company that takes a dividend, 2 the washing company itself. */
type ReceiverKind = 0 | 1 | 2

export interface FinDistributionShareInfo {
  id: number
  /** The washing company whose bill was paid. */
  comId: number
  comName: string
  orderId: number
  orderTitle: string
  orderAmount: number
  sharedMchType: ReceiverKind
  sharedMchTypeName: string
  /** Of distributors. */
  staffId: number
  staffName: string
  /** Of all other receivers. */
  sharedMchName: string
  openId: string
  shareType: string
  shareTypeName: string
  /** Percent. */
  shareRatio: number
  shareAmount: number
  payedAmount: number
  unpaidAmount: number
  /** 0 not paid out, 1 paid out, 2 partly. */
  shareState: 0 | 1 | 2
  shareStateName: string
  /** Anything but 1: what is due is set against a loan. */
  distributionFlag: number
  /** "1" and "S" when the payout is complete. */
  returnState: string
  returnStateName: string
  returnTime: string
  createTime: string
  state: RecordState
}

/** A share together with its bill, for the accounts. */
export interface SharedInfo {
  order_id: number
  title: string
  /** Of the receiver. */
  name: string
  shared_mch_type: number
  order_amount: number
  interest_amount: number
  pay_time: string
  real_pay_amount: number
  distribution_flag: number
  share_state: number
  pay_type: string
  share_ratio: number
  share_amount: number
}
