import type { RecordState } from '#runtime'

/** Money that one company has paid to another outside this system, written down by the platform. */
export interface FinCompanyFlowInfo {
  id: number
  /** Who has paid. */
  comId: number
  comName: string
  receiveComId: number
  receiveComName: string
  /** Where the money comes from, in words. */
  sourceType: string
  amount: number
  /** For paying late. */
  interest: number
  payTime: string
  /** Codes of the dictionaries `fin_pay_type` and `flow_fin_type`. */
  payType: string
  finType: string
  state: RecordState
  createTime: string
}
