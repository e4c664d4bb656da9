// Companies, and the terms between them.
import type { ComType, RecordState } from '#runtime'

export interface CompanyInfo {
  comId: number
  comName: string
  comType: ComType
  linkName: string
  tel: string
  address: string
  /** Longitude and latitude, joined by a comma. */
  gps: string
  state: RecordState
  /** 1: the platform has verified the business licence. */
  checkState: 0 | 1
  /** A parent company quotes this code to link the company. */
  validateCode: string
  /** Of a customer: the washing company that brought it in. */
  refComId?: number
  /** Name prefixes of the chip readers that its staff may connect, joined by commas. */
  deviceNames: string
  workOrderPrintFlag: 0 | 1
  workOutOrderPrintFlag: 0 | 1
  allowInvoice: 0 | 1
  allowFacOrder: 0 | 1
  allowRentOrder: 0 | 1
  allowAutoDeduct: 0 | 1
  otaFlag: 0 | 1
  /** How the departments' piece prices are given: 0 an amount, 1 a percentage of the washing price. */
  priceType: 0 | 1
  /** A prepaid customer with less than this left is reminded. */
  customerBalanceAlarm: number
  /** First letter of the name's sound, by which lists are grouped. */
  pinyin: string
  /** 1 when the signed-in user has pinned it to the top of lists. */
  topState?: 0 | 1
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
  groupId: number
  /** 1 pays monthly, 2 pays in advance from a balance. */
  customerType: 1 | 2
  /** Of a prepaid customer: 0 charged per work order, 1 a fixed amount a day. */
  deductionPayType: 0 | 1
  deductionDayAmount: number
  contractAmount: number
  balanceAmount: number
  monthAmount: number
  minBillAmount: number
  /** The kind of work order that bills count: 0 collections, 1 deliveries. */
  billWorkOrderType: 0 | 1
  /** Linen supplied for each piece in use, times 100. */
  sendProductRatio: 150 | 180 | 200 | 220 | 250 | 300
  /** 0 prospect, 3 signed, 6 ended. */
  corpState: 0 | 3 | 6
  /** 1: may take deliveries beyond its balance. */
  creditFlag: 0 | 1
  priceType: 0 | 1
  showInventory: 0 | 1
  allowAutoDeduct: 0 | 1
  allowRoomSale: 0 | 1
  msgState: 0 | 1
  otaFlag: 0 | 1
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
