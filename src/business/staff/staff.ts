// The departments of a company, and the people who work there.
import type { RecordState } from '#runtime'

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
  /** Takes its place from the date on that stands beside it. */
  newCheckPrice?: number | ''
  newCheckPriceAviliableDate?: string
  description: string
  sort: number
  /** 1: the company's first department, which can't be deleted. */
  defaultFlag: 0 | 1
  /** Its heads, joined by commas. */
  deptManager?: string
  deptManagerName?: string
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
  /** 0 for somebody whom a customer hasn't admitted yet. */
  state: RecordState | 0
  stateName: string
  /** 0 while the company hasn't yet admitted a person who asked to join. */
  checkState: 0 | 1
  /** 1 when the signed-in user has pinned them to the top of lists. */
  topState?: 0 | 1
}

/** A person in the list of one department's staff. */
export interface DeptStaff extends StaffInfo {
  /** 1 heads this department. */
  roleType: 0 | 1
  /** 1 when they receive commission, which only sales departments pay. */
  distributionFlag: 0 | 1
}
