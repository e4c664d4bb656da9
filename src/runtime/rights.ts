// What people may do, as far as the client knows it: the server decides.
import { getLoginInfo } from './loginInfo'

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

/** Addresses that need no right, and no login either, matched anywhere in the address. */
const notCheckUrls = [
  'forgetPassword.html',
  'login.html',
  'reg.html',
  '/cms/',
  '/checkLogin',
  'downloadApp.html',
  '/company/companyInfo/invite',
  '/company/staffInfo/invite',
  '/fac/order/showSignedOrderInfo.html',
  '/fac/order/showSignedRentOrderInfo.html',
]

/** Those who answer for a company: they see what things cost, and settle them. */
export const managers: Role[] = ['ROLE_MANAGER', 'ROLE_CREATER']
const heads: Role[] = [...managers, 'ROLE_DEPT_MANAGER']
const everybody: Role[] = [...managers, 'ROLE_USER']

/**
 * Whom `openUrl` leads to a screen; one that isn't named here is for every user. It closes nothing: menus and most other
 * links go by `openWindow`, which doesn't ask. Drivers confirm deliveries on a screen that stands here for managers.
 */
export const URL_ROLE_MAP: Record<string, Role[]> = {
  '/html/company/companyCenter.html': managers,
  '/html/washing/workOrderInfo/listCheckWorkOrderInfo.html': managers,
  '/html/company/deptInfo/listManagedDeptInfo.html': heads,
  '/html/report/report/workOrderReport.html': managers,
  '/html/report/report/showWorkOrderInOut.html': managers,
  '/html/report/report/showProductWashingCountReport.html': managers,
  '/html/report/report/showCustomerWashingCountReport.html': managers,
  '/html/washing/workOrderInfo/confirmSendWorkOrder.html': managers,
  '/html/washing/workCheckOrder/addWorkCheckOrderByBleNew.html': managers,
  '/html/washing/workCheckOrder/listWorkCheckOrder.html': managers,
  '/html/washing/workCheckOrder/addWorkOutOrderInfo.html': managers,
  '/html/washing/workCheckOrder/listWorkOutOrderInfo.html': managers,
  '/html/adv/advInfo/addAdvInfo.html': managers,
  '/html/washing/customerOrderInfo/listCustomerDepreciationChargeInfo.html': managers,
  '/html/washing/customerOrderInfo/listCustomerMonthlyBill.html': managers,
  '/html/report/customerReport/companyReport.html': managers,
  '/html/report/report/showReportCustomerList_customer.html': managers,
  '/html/company/deptInfo/listDeptInfo.html': heads,
  '/html/company/staffInfo/listStaffInfo_customer.html': managers,
  '/html/pay/cusBalance.html': managers,
  '/html/company/companyInfo/listCustomer.html': managers,
  '/html/washing/companyProductInfo/listProductInfo_customer.html': managers,
  '/html/storage/storageInfo/listStorageInfo.html': everybody,
  '/html/company/companyInfo/addCompanyInfo.html': everybody,
}

function roleList(roles: unknown): string[] {
  const list = Array.isArray(roles) ? roles : String(roles ?? '').split(',')
  const named = list.map((role) => String(role)).filter((role) => role.trim())
  return named.length ? named : ['ROLE_USER']
}

/** Whether the user holds one of the wanted roles. */
export function hasRole(roles: unknown, wanted: string[] | undefined): boolean {
  return roleList(roles).some((role) => wanted?.includes(role))
}

/** Whether a screen opens to people who haven't signed in, like an invitation. */
export const isForGuests = (address: string): boolean => {
  const [path] = address.split('?')
  return notCheckUrls.some((piece) => path!.includes(piece))
}

/** Whether the user runs the platform, and not just a company on it. */
export const isAdministrator = (): boolean => Boolean(Number(getLoginInfo().superStaff))

/** Whether the user may also do there what nobody can undo. */
export const isHighestAdministrator = (): boolean =>
  isAdministrator() && Boolean(Number(getLoginInfo().superStaffMax))

export function hasUrlRole(address: string): boolean {
  if (isForGuests(address)) return true
  const record = getLoginInfo()
  if (!Object.keys(record).length) return false
  const roles = URL_ROLE_MAP[address]
  return !roles?.length || hasRole(record.roles, roles)
}
