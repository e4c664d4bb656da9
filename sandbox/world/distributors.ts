// People who bring hotels to washing companies: how they are registered, whom they have brought in, and who invited whom.
import type { PayShareUser } from '#business/distributors'
import type { FinDistributionShareInfo } from '#business/distributors/shares'
import type { FinDistributionCompanyRef } from '#business/distributors/splitting'
import type { Calendar } from './calendar'
import type { People } from './people'
import { Table } from './table'

/** A customer that a distributor has brought to a washing company, and since when it is one. */
interface Brought {
  /**
   * The washing company; `cusComId` is the customer brought to it and `staffId` the person who did
   * so.
   */
  comId: number
  cusComId: number
  staffId: number
  since: string
}

/**
 * Everything known about distributors in a world. Registrations, shares and receivers are tables
 * with an `id`, while `brought` is a plain list whose entries have none.
 */
export interface Distributors {
  payShareUsers: Table<PayShareUser, 'id'>
  brought: Brought[]
  /** Who has invited each person. */
  superiors: Map<number, number>
  shares: Table<FinDistributionShareInfo, 'id'>
  splitReceivers: Table<FinDistributionCompanyRef, 'id'>
  /** Numbers of the payments that have been divided. */
  divided: Set<string>
}

/**
 * Fills in a registration so that callers name only what differs; `given` comes last and wins. The
 * defaults matter to `registrationOf`: `state` 1 makes the row count, and `comId` 0 marks it as
 * the person's own.
 */
export const newRegistration = (
  given: Partial<PayShareUser> & Pick<PayShareUser, 'staffId' | 'createTime'>,
): Omit<PayShareUser, 'id'> => ({
  staffName: '',
  comId: 0,
  comName: '',
  name: '',
  certType: '00',
  certNo: '',
  certValidityType: '0',
  certBeginDate: '',
  certEndDate: '',
  certPic1: '',
  certPic1FileId: '',
  certPic2: '',
  certPic2FileId: '',
  cardType: '1',
  cardNo: '',
  cardPic1: '',
  cardPic1FileId: '',
  cardPic2: '',
  cardPic2FileId: '',
  provId: '',
  areaId: '',
  bankCode: '',
  bankName: '',
  branchCode: '',
  branchName: '',
  mobileNo: '',
  loginName: '',
  email: '',
  wxMchId: '',
  mchTokenNo: '',
  merchantNo: '',
  payBank: 'HUIFU',
  settleBatchNo: '0',
  settleCycle: 'T1',
  state: 1,
  ...given,
})

/** What a person has registered for themselves, or else under a company. */
export function registrationOf(
  { payShareUsers }: Distributors,
  staffId: number,
): PayShareUser | undefined {
  const all = payShareUsers.where((each) => each.staffId === staffId && each.state === 1)
  // A row without a company goes first, wherever it stands: with rows for company 7 and company 0,
  // the second is answered. Without one it is the first row found, and undefined if the person has
  // no row in state 1.
  return all.find(({ comId }) => !comId) ?? all[0]
}

/**
 * Needs the people to be there already: each nickname used below must exist among them, or reading
 * its `staffId` throws.
 */
export function makeDistributors({ people, cast }: People, calendar: Calendar): Distributors {
  const payShareUsers: Distributors['payShareUsers'] = new Table('id', 5201)
  const named = (nickname: string) => people.find((each) => each.nickname === nickname)!
  const paper = (title: string) => `/sandbox/pictures/paper?title=${title}`
  // Three registrations that have got differently far: the first has both numbers, the second only
  // `wxMchId`, the third neither. What is missing here stays empty through the defaults of
  // `newRegistration`.
  for (const [ago, nickname, certNo, numbers] of [
    [90, '郑凯', '33010619880714001X', { wxMchId: '1600000001', mchTokenNo: 'T1600000001' }],
    [4, '谢燕', '330106199103050029', { wxMchId: '1600000002' }],
    [2, '潘敏', '330106199509210029', {}],
  ] as const) {
    // The login name also serves as the mobile number and as the first part of the mail address.
    const { staffId, loginName } = named(nickname)
    payShareUsers.add(
      newRegistration({
        staffId,
        staffName: nickname,
        name: nickname,
        certNo,
        certBeginDate: '20190412',
        certEndDate: '20390412',
        certPic1: paper('身份证'),
        certPic1FileId: `F${certNo}1`,
        certPic2: paper('国徽'),
        certPic2FileId: `F${certNo}2`,
        cardPic1: paper('银行卡'),
        cardPic1FileId: `F${certNo}3`,
        cardPic2: paper('签名条'),
        cardPic2FileId: `F${certNo}4`,
        cardNo: '6200330100012345678',
        provId: '330000',
        areaId: '330100',
        bankCode: '09010000',
        bankName: '澜汀银行',
        branchCode: '090133010002',
        branchName: '澜汀银行杭州西湖支行',
        mobileNo: loginName,
        loginName,
        email: `${loginName}@example.com`,
        createTime: calendar.time(ago, '10:12:00'),
        ...numbers,
      }),
    )
  }
  // The person with the oldest registration is the distributor for the rest of this function: the
  // inviter of the others, and the one who brought the customer.
  const { staffId } = named('郑凯')
  const { laundry, payer } = cast
  // Keys are the invited, values their inviters. One of the three has no registration above, so
  // being invited doesn't depend on being registered.
  const superiors = new Map(['冯远', '谢燕', '潘敏'].map((name) => [named(name).staffId, staffId]))
  // Makes the chain two steps long, from an invited person to the distributor and on to the
  // manager. The manager has no entry, so following it upwards ends there.
  superiors.set(staffId, cast.manager.staffId)
  const splitReceivers: Distributors['splitReceivers'] = new Table('id', 5301)
  // The receiver is described by the `ref` fields, while `comId` is the laundry it belongs to. The
  // ratio is kept as text with two decimals.
  splitReceivers.add({
    comId: laundry.comId,
    comName: laundry.comName,
    refComName: '杭州织云设备租赁有限公司',
    refComId: '',
    refMchId: '6666000111222333',
    refAcctId: 'A33301',
    shareRatio: '2.00',
    note: '水洗设备分红',
    state: 1,
    createTime: calendar.time(120, '14:00:00'),
    createUser: '管理员',
    updateTime: '',
    updateUser: '',
  })
  // The customer was brought 200 days ago, before the distributor's registration of 90 days ago,
  // so one doesn't wait for the other. `shares` and `divided` both start empty: no payment has
  // been split yet.
  return {
    payShareUsers,
    brought: [
      {
        comId: laundry.comId,
        cusComId: payer.comId,
        staffId,
        since: calendar.time(200, '09:00:00'),
      },
    ],
    superiors,
    shares: new Table('id', 780001),
    splitReceivers,
    divided: new Set(),
  }
}
