import type { RecordState } from '#runtime'
import type { MerchantBank } from './payBank'

/** A number under which a company collects payments; it can have several. */
export interface ComMerchantInfo {
  id: number
  comId: number
  comName: string
  /** Of the application. */
  businessNo: string
  payBank: MerchantBank
  merchantNo: string
  mchAppId: string
  /** 1: payments come in here at present. */
  currFlag: 0 | 1
  mchAccountNo: string
  /** Where the shares of payments go. */
  distributionMchNo: string
  distributionAccountNo: string
  licenseNumber: string
  licenseAddress: string
  licenseCopy: string
  periodBegin: string
  periodEnd: string
  tel: string
  legalName: string
  legalIdDocType: string
  legalIdNo: string
  legalIdPic1: string
  legalIdPic2: string
  legalIdPeriodType: string
  legalIdPeriodBegin: string
  legalIdPeriodEnd: string
  legalAddress: string
  maxReceiveAmount: string
  monthReceivedAmount: string
  /** Who administers the account at the channel. */
  contactType: string
  contactName: string
  contactMobile: string
  contactIdDocType: string
  contactIdNumber: string
  contactIdPeriodType: string
  contactIdPeriodBegin: string
  contactIdPeriodEnd: string
  contactIdDocCopy: string
  contactIdDocCopyBack: string
  contactEmail: string
  authLetterPic: string
  bankAccountType: string
  accountName: string
  accountBank: string
  bankAddressCode: string
  bankBranchId: string
  bankName: string
  accountNumber: string
  checkState: string
  /** What the channel says. */
  returnState: string
  returnId: string
  state: RecordState
  createTime: string
  createUser: string
  updateTime: string
  updateUser: string
}
