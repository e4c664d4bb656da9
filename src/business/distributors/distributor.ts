import type { RecordState } from '#runtime'

/** What a distributor has registered with at the payment provider, which pays the shares out. */
export interface PayShareUser {
  id: number
  staffId: number
  staffName: string
  /** The washing company that the platform has filed it under; 0 for none. */
  comId: number
  comName: string
  name: string
  certType: string
  certNo: string
  /** 0 for a while, 1 for good. */
  certValidityType: string
  /** Eight digits; the end can be "长期", too. */
  certBeginDate: string
  certEndDate: string
  /** The provider knows a photo by its file id. */
  certPic1: string
  certPic1FileId: string
  certPic2: string
  certPic2FileId: string
  cardType: string
  cardNo: string
  cardPic1: string
  cardPic1FileId: string
  cardPic2: string
  cardPic2FileId: string
  /** Province and city of the bank. */
  provId: string
  areaId: string
  bankCode: string
  bankName: string
  branchCode: string
  branchName: string
  mobileNo: string
  loginName: string
  email: string
  /** The number of the person at the provider; empty while the registration hasn't succeeded. */
  wxMchId: string
  /** The number of the account there; empty until it is open. */
  mchTokenNo: string
  merchantNo: string
  payBank: string
  settleBatchNo: string
  settleCycle: string
  createTime: string
  state: RecordState
}

/** A distributor among the staff, with the person who has invited them. */
export interface ShareStaff {
  staffId: number
  nickname: string
  /** The mobile number. */
  loginName: string
  superUserName: string
}

export interface TeamMember {
  headimgurl: string
  nickname: string
  createTime: string
}
