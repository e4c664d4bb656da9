// What two companies have agreed on, and how far its signing has come.
import type { RecordState } from '#runtime'

/** 0 draft, 1 waits for the customer's details, 2 being signed on the signing platform, 3 completed, 4 to be reviewed. */
export type ContractState = 0 | 1 | 2 | 3 | 4

export interface ContractSigner {
  /** 0 a person, 1 a company. */
  signType: 0 | 1
  /** The person. */
  signUser: string
  /** The company, as on its business licence. */
  cusComName: string
  /** Where this party signs, on the signing platform. */
  signUrl?: string
}

export interface ContractInfo {
  id: number
  title: string
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  /** 1 electronic, otherwise on paper. */
  contractType: 0 | 1
  contractState: ContractState
  /** 4: the receipt for a delivery note. */
  sourceType: number
  /** The record that it is about. */
  sourceRefId: number
  /** The company that drew it up, then its customer. */
  signerList: ContractSigner[]
  createTime: string
  state: RecordState
}
