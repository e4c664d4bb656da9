// The login record: who is signed in, where, with which rights, and a few choices of the device.
import { closeBelow } from '#host'
import { clearStorage } from './device'
import { isApp, isWeiXin } from './environment'
import { parseServerJson } from './serverJson'

/** 01 washing company, 02 customer (hotel), 03 maker of linen and equipment. */
export type ComType = '01' | '02' | '03'

export interface LoginInfo {
  token?: string
  staffId?: string | number
  comId?: string | number
  comName?: string
  /** Empty for those without a company. */
  comType?: ComType | ''
  roles?: string | string[]
  nickname?: string
  loginName?: string
  sex?: string | number
  headimgurl?: string
  openId?: string
  unionid?: string
  appId?: string
  deptId?: string | number
  deptName?: string
  deviceNames?: string
  workOrderPrintFlag?: number | string
  workOutOrderPrintFlag?: number | string
  printAddr?: string
  /** Runs the platform, and with the second one may also clear what a company has. */
  superStaff?: number | string | boolean
  superStaffMax?: number | string | boolean
  allowInvoice?: number | string
  defAddWorkOrderUrl?: string
  [field: string]: unknown
}

const KEY = 'loginInfo'
const YEAR = 365 * 24 * 3600

export function getCookie(name: string): string {
  const pair = document.cookie.split('; ').find((entry) => entry.startsWith(`${name}=`))
  if (!pair) return ''
  try {
    return decodeURIComponent(pair.slice(name.length + 1))
  } catch {
    return ''
  }
}

export function setCookie(name: string, value: string): void {
  // A browser ignores a cookie that is too long (4 KB): none is better than what stood there before.
  removeCookie(name)
  const secure = location.protocol === 'https:' ? '; secure' : ''
  document.cookie = `${name}=${encodeURIComponent(value)}; path=/; max-age=${YEAR}${secure}`
}

function removeCookie(name: string): void {
  document.cookie = `${name}=; path=/; max-age=0`
}

export function getLoginInfo(): LoginInfo {
  const text = isWeiXin()
    ? getCookie(KEY) || sessionStorage.getItem(KEY)
    : localStorage.getItem(KEY)
  try {
    const record = parseServerJson(text || '{}')
    return record && typeof record === 'object' && !Array.isArray(record) ? record : {}
  } catch {
    return {} // "undefined", or cut off while it was written
  }
}

export function saveLoginInfo(record: LoginInfo): void {
  const text = JSON.stringify(record)
  if (isWeiXin()) {
    setCookie(KEY, text)
    sessionStorage.setItem(KEY, text)
    return
  }
  localStorage.setItem(KEY, text)
  if (!isApp()) setCookie(KEY, text)
}

/** Changes single fields and leaves what other windows wrote meanwhile. */
export function updateLoginInfo(fields: LoginInfo): LoginInfo {
  const record = { ...getLoginInfo(), ...fields }
  saveLoginInfo(record)
  // The page itself has learnt who works here, or goes over to another company.
  if ('staffId' in fields || 'comId' in fields) opened = record
  if ('comId' in fields) setCompanyKnown(true)
  return record
}

const UNKNOWN = 'companyUnknown'

/**
 * While the server is asked to work for another company, and until it has answered, nobody knows for which one it works.
 * Each time that begins, it has a mark of its own.
 */
export const setCompanyKnown = (isKnown: boolean): void =>
  localStorage.setItem(UNKNOWN, isKnown ? '' : String(Math.random()))

export const isCompanyKnown = (): boolean => !localStorage.getItem(UNKNOWN)

/**
 * For whom the server answers. Once this is another one than when something was asked, the answer may tell of a person or
 * a company that was left since.
 */
export const answersFor = (): string => `${getWorker()} ${localStorage.getItem(UNKNOWN) ?? ''}`

/**
 * Signs out on this device. The language and the printer go too, and what lies open behind: the next user may be another
 * person.
 */
export function removeLoginInfo(): void {
  closeBelow()
  for (const name of [KEY, 'token', 'JSESSIONID']) removeCookie(name)
  clearStorage()
  sessionStorage.clear()
}

export const getToken = (): string => getLoginInfo().token || ''
export const getLoginStaffId = (): string | number | undefined => getLoginInfo().staffId
export const getComId = (): string | number | undefined => getLoginInfo().comId

/** Whether it is the company that the user works in; a guest works in none. */
export const isOwnCompany = (comId: unknown): boolean => {
  const own = getComId()
  return !!own && String(comId) === String(own)
}

/** What kind of company the user works for: one that washes, one that has its linen washed, or one that makes linen. */
export const isWasher = (): boolean => getLoginInfo().comType === '01'
export const isHotel = (): boolean => getLoginInfo().comType === '02'
export const isMaker = (): boolean => getLoginInfo().comType === '03'

/** Who works here, and for which company: what belongs to one isn't meant for the next. */
export function getWorker({ staffId = '', comId = '' }: LoginInfo = getLoginInfo()): string {
  return `${staffId}/${comId}`
}

let opened = getLoginInfo()

/** Whose page this is: by now the login may have ended, or in another window have become somebody else's. */
export const pageOwner = (): LoginInfo => opened

/** Whether what is on this page belongs to another person, or another company, than the login that is there now, or may. */
export const isOthersPage = (): boolean =>
  Boolean(opened.staffId && getLoginInfo().staffId) &&
  (!isCompanyKnown() || getWorker() !== getWorker(opened))

/** The home menu of a user: by company type, and one of its own for those without a company. */
export function homeScreen({ comId, comType }: LoginInfo = getLoginInfo()): string {
  if (!comId) return '/html/member/ucenter_share.html'
  return comType && comType !== '01'
    ? '/html/member/ucenter_customer.html'
    : '/html/member/ucenter.html'
}

/** Links name one home menu; whose user it is decides which one opens. */
export const toOwnHome = (address: string): string =>
  address.replace(/^[^?]*\/ucenter\.html/, homeScreen())
