// What a customer has paid a washing company in advance: it rises by recharges, and falls by the work that is charged.
import type { RecordState } from '#runtime'

export interface FinCustomerRechargeRecord {
  id: number
  /** The washing company. */
  comId: number
  cusComId: number
  cusComName: string
  rechargeAmount: number
  beforeBalance: number
  /** 0 paid online, 1 booked by hand. */
  rechargeType: 0 | 1
  /** 1 once the money is there. */
  payState: 0 | 1
  createTime: string
  note: string
  state: RecordState
}

export interface FinBalanceUseRecord {
  orderId: number
  /** The washing company. */
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  /** The work order that was charged; 0 for none. */
  workOrderId: number
  useAmount: number
  afterBalance: number
  createTime: string
  note: string
}

/** What a bill that was paid late cost besides. */
export interface FinOrderInterestLog {
  id: number
  orderId: number
  billDate: string
  /** Of the bill. */
  oldAmount: number
  interestAmount: number
}
