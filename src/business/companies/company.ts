// Companies, and the terms between them.
import type { ComType, RecordState } from '#runtime'

export interface CompanyInfo {
  comId: number
  comName: string
  comType: ComType
  linkName: string
  /** A mobile number, or a landline with its hyphen. */
  tel: string
  /** Codes of the region that the address lies in, and its three names as one text. */
  provinceId?: string
  cityId?: string
  areaId?: string
  orgInfo?: string
  address: string
  /** Longitude and latitude, joined by a comma. */
  gps: string
  state: RecordState
  /** 1: the platform has verified the business licence, and its number stands. */
  checkState: 0 | 1
  /** A photo of the business licence. */
  businessLicensePic?: string
  businessLicenseNo?: string
  /** A parent company quotes this code to link the company. */
  validateCode: string
  /** Of a customer: the washing company that brought it in. */
  refComId?: number
  /** Name prefixes of the chip readers that its staff may connect, joined by commas. */
  deviceNames: string
  workOrderPrintFlag: 0 | 1
  workOutOrderPrintFlag: 0 | 1
  /** A prepaid customer with less than this left is reminded; 0 for no reminder. */
  customerBalanceAlarm: number
  bankName?: string
  bankAccountName?: string
  bankAccountNo?: string
  /** The platform's remark. */
  note?: string
  /** Above 1 once it has an account at the payment channel. */
  wxMchId?: number
  allowInvoice: 0 | 1
  allowFacOrder: 0 | 1
  allowRentOrder: 0 | 1
  /** 1: it may have deliveries to its customers reduced automatically. */
  allowAutoDeduct: 0 | 1
  /** 1: payments from a balance are shared as commission. */
  allowPayShare?: 0 | 1
  /** 1: commission is shared at all. */
  distributionFlag?: 0 | 1
  /** 1: the amounts of bills are split between accounts. */
  shareBillAmountFlag?: 0 | 1
  /** 1: it is listed on hotel booking platforms. */
  otaFlag: 0 | 1
  /** The credit line for purchases: all of it, what is left, and the part of a purchase, in percent, that it may pay. */
  creditAmount?: number
  creditBalance?: number
  creditUseRate?: number
  maxInstallmentMonth?: 0 | 6 | 12 | 24 | 36
  /** Who signs its contracts as the third party. */
  contractPartyCId?: number
  /** Its number at the platform for signing contracts, once it has an account there. */
  contractUnionId?: string
  /** How the departments' piece prices are given: 0 an amount, 1 a percentage of the washing price. */
  priceType: 0 | 1
  /** The full name on its credentials, which contracts bear. */
  credentialName?: string
  legalPerson?: string
  legalPersonIdno?: string
  legalPersonMobile?: string
  /** Of a hotel: its rooms for one, two and three guests, and its beds. */
  roomOneQty?: number
  roomTwoQty?: number
  roomThreeQty?: number
  bedQty?: number
  /** First letter of the name's sound, by which lists are grouped. */
  pinyin: string
  createTime?: string
  /** 1 when the signed-in user has pinned it to the top of lists. */
  topState?: 0 | 1
}

/** What a company has earned, as its managers see it at a glance. */
interface CompanyFigures {
  /** Of yesterday, whatever it is called. */
  todayIncome?: number
  monthIncome?: number
  avgPrice?: number
}

/** A company as it is loaded by itself. */
export interface LoadedCompany extends CompanyInfo {
  statistics?: CompanyFigures
  /** Of a customer of the signed-in user's company: what the two have agreed. */
  cusRef?: CusRef
}

/** Who looks after a customer: 0 handles its work orders, 1 sells to it. */
export interface StaffCusRef {
  staffId: number
  staffName?: string
  cusComId: number
  staffCusRefType: 0 | 1
}

/** A customer among those whom somebody looks after. */
export type StaffCustomer = CompanyInfo & Pick<StaffCusRef, 'staffCusRefType'>

/** What the answer holds beside the company. */
export interface BesideCompany {
  /** The signed-in user's own company. */
  comInfo?: CompanyInfo
  /** Who sells to the customer. */
  staffCusRef?: Partial<StaffCusRef>
  /** An administrator of the platform, and one who may do everything there. */
  superStaff?: boolean
  superStaffMax?: boolean
  /** Work orders that wait for the user's approval. */
  uncheckWorkOrderCount?: number
}

/** A company with what the signed-in user's own company has agreed and prepaid there. */
export interface CompanyWithBalance extends CompanyInfo {
  contractAmount: number
  payBalanceAmount: number
}

/** What a washing company (or maker) has agreed with one customer. */
export interface CusRef {
  refId: number
  comId: number
  cusComId: number
  businessUnitId: number
  businessUnitName?: string
  groupId: number
  groupName?: string
  /** 1 pays monthly, 2 pays in advance from a balance. */
  customerType: 1 | 2
  customerTypeName?: string
  /** Of a prepaid customer: 0 charged per work order, 1 a fixed amount a day. */
  deductionPayType: 0 | 1
  deductionDayAmount: number
  /** What it has agreed to pay in advance. */
  contractAmount: number
  balanceAmount: number
  /** What this month's washing has come to so far. */
  monthAmount: number
  /** A bill is never lower. */
  minBillAmount: number
  /** The kind of work order that bills count: 0 collections, 1 deliveries. */
  billWorkOrderType: 0 | 1
  billWorkOrderTypeName?: string
  /** Linen supplied for each piece in use, times 100; empty where nothing was agreed. */
  sendProductRatio: 150 | 180 | 200 | 220 | 250 | 300 | ''
  /** 0 prospect, 3 signed, 6 ended. */
  corpState: 0 | 3 | 6
  /** Its contracts are signed 1 electronically, 0 on paper. */
  contractType: 0 | 1
  /** 1: a private person may sign for it. */
  contractPersonSignFlag: 0 | 1
  /** 1: may take deliveries beyond its balance. */
  creditFlag: 0 | 1
  priceType: 0 | 1
  /** 1: it may see the washing company's stock. */
  showInventory: 0 | 1
  /** 1: reduced deliveries are worked out automatically. */
  allowAutoDeduct: 0 | 1
  /** 1: it may enter which rooms were let. */
  allowRoomSale: 0 | 1
  /** 1: it hears of work orders that are to be paid. */
  msgState: 0 | 1
  /** 1: the interest on its instalments is returned to it. */
  rebateFlag: 0 | 1
  /** 0: bookings from hotel platforms are not recorded for it. */
  otaFlag: 0 | 1
}

/** A company that another one counts as its own. */
export interface SubCompany {
  id: number
  subComId: number
  subComName: string
}

export interface ComCustomerGroup {
  id: number
  comId: number
  groupName: string
  sort: number
  description: string
  createTime: string
}

export interface ComBusinessUnit {
  id: number
  comId: number
  unitName: string
  sort: number
  description: string
  createTime: string
}
