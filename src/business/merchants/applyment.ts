import type { MerchantBank } from './payBank'

/** 0 to be handed in, 1 in review, 2 passed, 3 sent back. */
export type ApplyState = 0 | 1 | 2 | 3

/** A company's application for an account into which payments are collected. Pictures are addresses, joined by commas. */
export interface PayMerchantApplyment {
  id: number
  comId: number
  comName: string
  /** What the company is by law, not its part on the platform. */
  comType: 'SUBJECT_TYPE_ENTERPRISE' | 'SUBJECT_TYPE_INDIVIDUAL'
  comFullName: string
  /** What payers see. */
  shortName: string
  serviceTel: string
  businessLicensePic: string
  businessLicenseNo: string
  legalPersonIdType: string
  /** Its two sides. */
  legalPersonPic1: string
  legalPersonPic2: string
  legalPersonName: string
  legalPersonIdno: string
  bankPic: string
  bankName: string
  bankCardNo: string
  /** Who handles the account for the company. */
  managerName: string
  managerIdno: string
  managerTel: string
  managerEmail: string
  merchantAuthPic: string
  shopPic: string
  createTime: string
  applyState: ApplyState
  /** What came of it. */
  payBank: MerchantBank | ''
  wxMchId: string
  checkResult: string
}
