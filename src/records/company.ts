// Companies, the terms between them, and the people who work there.

/** 01 washing company, 02 customer (hotel), 03 maker of linen and equipment. */
export type ComType = '01' | '02' | '03'

/** What a person may do in a company; joined by commas where a record holds several. */
export type Role =
  | 'ROLE_CREATER'
  | 'ROLE_MANAGER'
  | 'ROLE_DEPT_MANAGER'
  | 'ROLE_OFFICE'
  | 'ROLE_FINANCE'
  | 'ROLE_BUSINESS'
  | 'ROLE_WAREHOUSING'
  | 'ROLE_ORDERPICKER'
  | 'ROLE_RECEIVING'
  | 'ROLE_USER'

/** Those who answer for a company: they see what things cost, and settle them. */
export const managers: Role[] = ['ROLE_MANAGER', 'ROLE_CREATER']

/** Of most records: 1 active, 2 stopped, 3 deleted. */
export type RecordState = 1 | 2 | 3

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

export interface DeptInfo {
  deptId: number
  comId: number
  deptName: string
  /** 0 collects and washes, 1 delivers, 2 sells. A work order's type is that of the department it was filled in for. */
  deptType: 0 | 1 | 2
  /** 0 fills in work orders, 1 submits those that others filled in. */
  opType: 0 | 1
  /** Wage for each approved work order. */
  checkPrice: number
  description: string
  sort: number
  /** 1: the company's first department, which can't be deleted. */
  defaultFlag: 0 | 1
}

/** A person as one company knows them. */
export interface StaffInfo {
  staffId: number
  /** 0, and no company names, for a person without a company. */
  comId: number
  nickname: string
  /** Mobile number; empty for a person known by WeChat only. */
  loginName: string
  /** 0 male, 1 female. */
  sex: 0 | 1
  headimgurl: string
  openId: string
  unionid: string
  /** Departments, joined by commas. */
  deptId: string
  deptName: string
  /** Roles, joined by commas. */
  roleName: string
  roleCname: string
  state: RecordState
  stateName: string
  /** 0 while the company hasn't yet admitted a person who asked to join. */
  checkState: 0 | 1
  /** 1 when the signed-in user has pinned them to the top of lists. */
  topState?: 0 | 1
}
