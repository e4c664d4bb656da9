// What two companies have agreed on, and how far its signing has come.
import { isCode, type RecordState, t } from '#runtime'

/** 0 draft, 1 waits for the customer's details, 2 being signed on the signing platform, 3 completed, 4 to be reviewed. */
export type ContractState = 0 | 1 | 2 | 3 | 4

/**
 * What a contract is about, and so which record `sourceRefId` names: 0 washing as such, 1 a purchase and 5 the receipt of
 * its goods (its supply order), 4 the receipt for a delivery note, 6 the renewal of a rental with washing (the contract
 * that has run out), 7 such a rental (its supply order).
 */
type ContractSource = 0 | 1 | 4 | 5 | 6 | 7

/** Who signs for a party, with what proves it to the signing platform. */
export interface SignerPapers {
  /** 0 a person, 1 a company. */
  signType: 0 | 1
  businessLicenseNo?: string
  legalPerson?: string
  legalIdNo?: string
  legalMobile?: string
  /** Who signs in the company's name, and the mobile that the platform writes to. */
  signPersonName?: string
  cusRegMobile?: string
  /** The person. */
  signUser: string
  signUserIdno?: string
  signUserMobile?: string
  /** Known to the signing platform under this name; empty for somebody new there. */
  userAccount?: string
  address?: string
  /** Photos of both sides of the identity cards: of the legal representative, and of whoever signs. */
  legalCertPic1?: string
  legalCertPic2?: string
  signerCertPic1?: string
  signerCertPic2?: string
}

export interface ContractSigner extends SignerPapers {
  /** The company, as on its business licence. */
  cusComName: string
  /** Where this party signs, on the signing platform. */
  signUrl?: string
}

/** A signer who was entered once, and can be chosen from then on by the company that did so. */
export interface SavedSigner extends SignerPapers {
  id: number
  /** The company, as on its business licence. */
  credentialComName: string
}

/** Something that has happened to a contract. */
export interface ContractLog {
  createTime: string
  /** Who did it; without a `loginName` it was the system. */
  nickname?: string
  loginName?: string
  note: string
  gps?: string
}

export interface ContractInfo {
  id: number
  title: string
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  /** 0 on paper. Of others the server needn't say anything. */
  contractType?: 0 | 1
  contractState: ContractState
  /** The same in words. */
  contractStateName?: string
  sourceType: ContractSource
  /** The record that it is about. */
  sourceRefId: number
  /** The company that drew it up, then its customer. */
  signerList: ContractSigner[]
  /** When it was signed. */
  rmNotifyTime?: string
  /** Of a contract on paper: what it is about, and photos of it, their addresses joined by commas. */
  summary?: string
  images?: string
  /** Days between which it holds. */
  startDate?: string
  endDate?: string
  /** 1 it has run out, 2 it was renewed. */
  expiredFlag?: 0 | 1 | 2
  /** The number of the order that a contract on paper belongs to. */
  refOrderNo?: string
  /** Its number at the signing platform; empty while it hasn't been sent there. */
  rmTransactionId?: string
  logList?: ContractLog[]
  createTime: string
  state: RecordState
}

export const contractStates: ContractState[] = [0, 1, 2, 3, 4]

/** In the words of the screen: `text` gives those called `txtContractState0` and so on. */
export const stateName = (
  { contractState, contractStateName = '' }: ContractInfo,
  text: (key: string) => string,
): string => {
  const state = contractStates.find((each) => isCode(contractState ?? 0, each))
  return state === undefined ? contractStateName : text(`txtContractState${state}`)
}

/** What is wrong with the days between which a contract is to hold, if anything. */
export const faultInTerm = ({
  startDate = '',
  endDate = '',
}: Pick<ContractInfo, 'startDate' | 'endDate'>): string | undefined =>
  startDate > endDate ? t('addRentElecContractInfo.msgContractDateErr') : undefined

/** What was signed on paper has none to be read or kept. */
export const hasDocument = ({ contractType }: Pick<ContractInfo, 'contractType'>): boolean =>
  !isCode(contractType, 0)

/** A company's account at the signing platform. */
export interface ContractRegUser {
  comId: number
  /** "2" once the company has proved who it is. */
  authStatus: string
  /** "20" when the platform signs for it as soon as the customer has, "-10" when it has refused this. */
  silentSignAuth: string
}
