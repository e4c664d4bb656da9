// Who may collect payments through the platform: applications with their papers, and the numbers that came of them.

import type { CompanyInfo } from '#business/companies'
import type { ComMerchantInfo, PayMerchantApplyment } from '#business/merchants'
import type { Calendar } from './calendar'
import type { People } from './people'
import { Table } from './table'

/**
 * Two separate tables: nothing in a number refers to the application it came from, they only share
 * the `comId` of their company.
 */
export interface Merchants {
  applyments: Table<PayMerchantApplyment, 'id'>
  merchantNumbers: Table<ComMerchantInfo, 'id'>
}

/**
 * Builds the address of a drawn picture instead of storing one. `URLSearchParams` encodes the
 * Chinese text, and the lines travel as one value joined by "|", so a line mustn't contain that
 * character itself. Without lines the value is empty.
 */
const paper = (title: string, ...lines: string[]) =>
  `/sandbox/pictures/paper?${new URLSearchParams({ title, lines: lines.join('|') })}`

/** Sample identity numbers; nobody has them. */
const legalPersonIdno = '330110197001010017'
const managerIdno = '330110198502020028'

/**
 * Fills in a complete application from the company's own data and fixed samples. `given` is spread
 * last, so it wins over every default, such as the empty `createTime` and the `applyState` of 0.
 */
const applymentOf = (
  { comId, comName, linkName, tel }: CompanyInfo,
  given: Partial<PayMerchantApplyment>,
): Omit<PayMerchantApplyment, 'id'> => ({
  comId,
  comName,
  comType: 'SUBJECT_TYPE_ENTERPRISE',
  comFullName: comName,
  shortName: comName.slice(0, 4),
  serviceTel: tel,
  createTime: '',
  businessLicensePic: paper('营业执照', comName),
  businessLicenseNo: '91330110MA2JLN5X7G',
  legalPersonIdType: 'IDENTIFICATION_TYPE_IDCARD',
  legalPersonName: linkName,
  legalPersonPic1: paper('身份证', linkName),
  legalPersonPic2: paper('居民身份证'),
  legalPersonIdno,
  bankPic: paper('开户许可证', comName),
  bankName: '杭州澜汀银行余杭支行',
  bankCardNo: '3301040160001234567',
  managerName: '何静',
  managerIdno,
  managerTel: tel,
  managerEmail: 'pay@example.com',
  merchantAuthPic: paper('授权书', '授权何静办理'),
  shopPic: [paper('门头'), paper('车间')].join(','),
  applyState: 0,
  payBank: '',
  wxMchId: '',
  checkResult: '',
  ...given,
})

/** A number as the register holds it, with all that nobody has entered. */
export const newMerchantNumber: Omit<ComMerchantInfo, 'id' | 'createTime'> = {
  comId: 0,
  comName: '',
  businessNo: '',
  payBank: 'HUIFU',
  merchantNo: '',
  mchAppId: '',
  currFlag: 1,
  mchAccountNo: '',
  distributionMchNo: '',
  distributionAccountNo: '',
  licenseNumber: '',
  licenseAddress: '',
  licenseCopy: '',
  periodBegin: '',
  periodEnd: '',
  tel: '',
  legalName: '',
  legalIdDocType: '',
  legalIdNo: '',
  legalIdPic1: '',
  legalIdPic2: '',
  legalIdPeriodType: '',
  legalIdPeriodBegin: '',
  legalIdPeriodEnd: '',
  legalAddress: '',
  maxReceiveAmount: '0',
  monthReceivedAmount: '0.00',
  contactType: '',
  contactName: '',
  contactMobile: '',
  contactIdDocType: '',
  contactIdNumber: '',
  contactIdPeriodType: '0',
  contactIdPeriodBegin: '',
  contactIdPeriodEnd: '',
  contactIdDocCopy: '',
  contactIdDocCopyBack: '',
  contactEmail: '',
  authLetterPic: '',
  bankAccountType: '',
  accountName: '',
  accountBank: '',
  bankAddressCode: '',
  bankBranchId: '',
  bankName: '',
  accountNumber: '',
  checkState: '0',
  returnState: '',
  returnId: '',
  state: 1,
  createUser: '管理员',
  updateTime: '',
  updateUser: '',
}

/**
 * Gives the sandbox one company for each situation: the laundry has an application with a
 * complaint about its papers and two numbers, one other company has a number only, and another has
 * an application only.
 */
export function makeMerchants({ companies, cast }: People, calendar: Calendar): Merchants {
  const applyments: Merchants['applyments'] = new Table('id', 8801)
  const merchantNumbers: Merchants['merchantNumbers'] = new Table('id', 8901)
  const { laundry } = cast
  // The laundry is left out so that it doesn't turn up twice. The entries below take the first two
  // of these by position, so at least two companies of type 01 besides the laundry are needed.
  const others = companies.where(
    ({ comType, comId }) => comType === '01' && comId !== laundry.comId,
  )
  // The second application gives nothing of its own and keeps the defaults: state 0 and no
  // `checkResult`.
  for (const [ago, company, given] of [
    [9, laundry, { applyState: 3, checkResult: '营业执照照片不清晰，请重新上传' }],
    [2, others[1]!, {}],
  ] as const) {
    applyments.add(applymentOf(company, { createTime: calendar.time(ago, '14:05:00'), ...given }))
  }
  // Of the laundry's two numbers the older one has `currFlag` 0 and the newer one 1, so there is a
  // replaced number to show beside the current one.
  for (const [ago, company, merchantNo, currFlag] of [
    [200, laundry, '6666000100000101', 1],
    [420, laundry, '1600000101', 0],
    [120, others[0]!, '6666000100000102', 1],
  ] as const) {
    // The blank number comes first, so that the fields below replace its empty values. `payBank`
    // follows `currFlag`, and `businessNo` takes the last six digits: 6666000100000102 gives
    // SQ000102. It isn't unique, as both of the laundry's numbers end in 000101.
    merchantNumbers.add({
      ...newMerchantNumber,
      comId: company.comId,
      comName: company.comName,
      merchantNo,
      currFlag,
      distributionMchNo: merchantNo,
      payBank: currFlag ? 'HUIFU' : 'WEIXIN',
      businessNo: `SQ${merchantNo.slice(-6)}`,
      legalName: company.linkName,
      tel: company.tel,
      licenseAddress: company.address,
      bankName: '杭州澜汀银行余杭支行',
      accountNumber: '3301040160001234567',
      createTime: calendar.time(ago, '10:00:00'),
    })
  }
  return { applyments, merchantNumbers }
}
