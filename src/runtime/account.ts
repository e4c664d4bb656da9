// The signed-in user on the screen, and the change to another company.
import { closeBelow } from '#host'
import { alert, showProgress } from '#kit'
import { type Answer, isOk } from './ajax'
import { backToEndedPage, companyLeft, partOfSave } from './endLogin'
import { fillNodeData } from './forms'
import { refusal, requestQuietly } from './load'
import {
  getLoginInfo,
  getToken,
  getWorker,
  homeScreen,
  isCompanyKnown,
  isOthersPage,
  type LoginInfo,
  pageOwner,
  saveLoginInfo,
  setCompanyKnown,
  updateLoginInfo,
} from './loginInfo'
import { getCompany } from './pickers'
import { t } from './texts'
import { mayLoseContent, reloadPage, whileSaving } from './unsaved'
import { loadInPlace } from './windows'

/** What the login record holds of the company and the account, and what of the person. */
const ofAccount = [
  'comId',
  'comName',
  'comType',
  'workOrderPrintFlag',
  'roles',
  'appId',
  'token',
  'deviceNames',
  'superStaff',
  'superStaffMax',
]
const ofPerson = [
  'staffId',
  'nickname',
  'loginName',
  'sex',
  'openId',
  'unionid',
  'deptId',
  'deptName',
  'headimgurl',
]

const pick = (record: object | undefined, names: string[]): LoginInfo =>
  Object.fromEntries(Object.entries(record ?? {}).filter(([name]) => names.includes(name)))

const loginIn = (answer: Answer): LoginInfo => ({
  ...pick(answer, ofAccount),
  ...pick(answer.staffInfo, ofPerson),
})

/** Begins the login that an answer grants. Nothing of an earlier login remains, whoever's it was. */
export function saveLoginInfoToLocal(answer: Answer): void {
  saveLoginInfo({})
  updateLoginInfo(loginIn(answer))
}

/** The same person goes on, as the answer says; this device keeps its printer and the form that was used last. */
export const renewLoginInfo = (answer: Answer): LoginInfo => updateLoginInfo(loginIn(answer))

/** What an answer tells of somebody's part in running the platform; not every answer tells all of it. */
export const platformRights = ({ superStaff, superStaffMax }: Answer): LoginInfo => ({
  ...(superStaff !== undefined && { superStaff }),
  ...(superStaffMax !== undefined && { superStaffMax }),
})

/** Adds the person to a login that knows none yet; its token, company and roles stay. */
export const completeLoginInfo = (staffInfo: object): LoginInfo =>
  updateLoginInfo({
    ...pick(staffInfo, ofAccount),
    ...getLoginInfo(),
    ...pick(staffInfo, ofPerson),
  })

/** Shows the record in the screen's data nodes; a customer on the washing company's menu is led to its own. */
export function renderLoginInfo(callback?: (record: LoginInfo) => void): void {
  const record = getLoginInfo()
  if (record.comType === '02' && location.href.includes('/ucenter.html')) {
    loadInPlace('/html/member/ucenter_customer.html', true)
    return
  }
  fillNodeData(record)
  callback?.(record)
}

/** After a sign-in: back to the screen on which this person's login ended, else to the home menu. */
export async function leaveSignIn(): Promise<void> {
  // What was read and entered there belongs to the company, and would be gone without a word.
  const comId = companyLeft()
  const answer = comId ? await askForCompany('chooseCompany', comId) : undefined
  if (answer?.companyInfo) workFor(answer)
  if (backToEndedPage()) return
  // What lies open behind it was somebody else's.
  closeBelow()
  loadInPlace(homeScreen(), true)
}

/**
 * From now on the user works for the company that an answer names, with the roles it tells. Its home menu takes the
 * place of this screen, unless another one is wanted.
 */
export function enterCompany(answer: Answer, screen?: string): void {
  const record = workFor(answer)
  loadInPlace(screen ?? homeScreen(record), true)
}

function workFor(answer: Answer): LoginInfo {
  const company = answer.companyInfo
  // The customer picker's memory belongs to the company that was left.
  localStorage.removeItem('cacheCustomerListData')
  localStorage.removeItem('latestSelectComId')
  return updateLoginInfo({
    roles: answer.roles,
    comName: company.comName,
    comId: company.comId,
    comType: company.comType,
    deviceNames: company.deviceNames,
    workOrderPrintFlag: answer.workOrderPrintFlag,
    workOutOrderPrintFlag: answer.workOutOrderPrintFlag,
  })
}

/** Lets the user go over to another one of their companies. */
export const changeCompany = (): void =>
  getCompany({ autoClose: true }, function ([company]) {
    if (!company) return
    this.closeDlg()
    chooseCompany(company.comId)
  })

/**
 * After this call the server can work for another company. Gives its answer, of whose refusal the user has been told;
 * nothing when none came.
 */
export async function askForCompany(
  call: 'chooseCompany' | 'exitCompany',
  comId: string | number,
): Promise<Answer | undefined> {
  setCompanyKnown(false)
  const asked = requestQuietly(`/ajax/${call}`, { comId }, { takesRefusals: true })
  const change = partOfSave(whileSaving(asked))
  const answer = await showProgress(change, t('common.txtChangeCompany'))
  if (typeof answer === 'string') {
    // The home menu may have heard meanwhile where its user was before. An ended login works for nobody.
    if (getToken()) setCompanyKnown(false)
    await alert(answer)
    return undefined
  }
  setCompanyKnown(true)
  if (!isOk(answer)) await alert(refusal(answer))
  return answer
}

export async function chooseCompany(comId: string | number, screen?: string): Promise<void> {
  // Another window went over to another company, and the user comes back to what is typed on this page.
  const comesBack =
    !screen && isOthersPage() && getWorker({ ...getLoginInfo(), comId }) === getWorker(pageOwner())
  if (!comesBack && !(await mayLoseContent())) return
  const answer = await askForCompany('chooseCompany', comId)
  // The home menu finds out. What is typed for the company that the user comes back to stays here.
  if (!isCompanyKnown() && !comesBack) return loadInPlace(homeScreen(), true)
  if (!answer?.companyInfo) return
  if (!comesBack) return enterCompany(answer, screen)
  workFor(answer)
  reloadPage()
}
