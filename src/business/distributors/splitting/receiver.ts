import type { RecordState } from '#runtime'

/** A merchant that receives a fixed part of what a washing company is paid. */
export interface FinDistributionCompanyRef {
  id: number
  comId: number
  comName: string
  refComName: string
  refComId: string
  /** Merchant and account at the payment provider. */
  refMchId: string
  refAcctId: string
  shareRatio: string
  note: string
  state: RecordState
  createTime: string
  createUser: string
  updateTime: string
  updateUser: string
}
