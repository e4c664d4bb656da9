// /company/staffInfo/…: the signed-in person's own data, registration and passwords, and the staff of a company.
import type { CompanyInfo } from '#business/companies'
import type { World } from '../world'
import { registrationOf } from '../world/distributors'
import { byLetter, initial } from '../world/letters'
import { newCompany, newPerson, termsOf } from '../world/people'
import type { OwnRole } from '../world/staff'
import { newMember } from '../world/staff'
import { type Calls, ok, open, type Request, refuse, save } from './call'
import { openComplaints } from './company-comComplaintInfo'
import { isToSign } from './contractOrders'
import { companiesOf, isStopped, officialAccount, signIn, staffRecord, standing } from './people'
import { earningsOf, feesOf, owedCustomers, waitingOrders } from './statistics'
import { findOrders, submitOf } from './workOrders'

/** The release that the home menus store and put into the addresses they open. */
const release = '100000001'

/** Why the home menus can't show a company's functions, if so; they know the reason by its number. */
function withoutCompany({ staff, world }: Request) {
  // A stopped account is answered with 103 before its companies are looked at, so somebody who is
  // stopped and also without a company gets 103, not 102.
  if (isStopped(world, staff)) return refuse('您的账号已停用，请联系公司管理员！', { state: 103 })
  // Belonging to some company isn't enough: the one in `staff.comId` has to be among them, because
  // the home handlers read their figures by that id.
  if (!companiesOf(world, staff).some((company) => company.comId === staff.comId)) {
    return refuse('您还没有加入任何公司，请选择或创建公司！', { state: 102 })
  }
  // Callers return early on a refusal, so `undefined` means that they may go on.
  return undefined
}

/** Whether a hotel's washing company invites its staff: they are let in at once, and the first one answers for it. */
const isFromWasher = (world: World, { comId }: CompanyInfo, staffId: string): boolean => {
  // The company that the inviter works in now is taken as the washer, and the inviting company as
  // its customer. Terms between the two with state 1 give true; an unknown inviter gives false.
  const inviter = world.people.get(staffId)
  return !!inviter && termsOf(world, { comId: inviter.comId, cusComId: comId })?.state === 1
}

/** Contracts that the company has to sign as the customer, or to review after its customer has signed. */
const waitingContracts = ({ staff, world }: Request): number =>
  world.contracts.where(
    ({ state, contractState, comId, cusComId }) =>
      state === 1 &&
      ((contractState === 1 && cusComId === staff.comId) ||
        (contractState === 4 && comId === staff.comId)),
  ).length

/**
 * The first two handlers ask `withoutCompany` before anything else and can count on a current
 * company. The one for sharing doesn't ask, so its `comInfo` may be undefined.
 */
export const staffInfo: Calls = {
  '/company/staffInfo/ajax/loadSelfStaffInfo': (request) => {
    const { staff, member, world, token } = request
    const refused = withoutCompany(request)
    if (refused) return refused
    // Spread after `staffRecord` below, so where both have a field, the value from `standing`
    // wins.
    const place = standing(world, staff)
    // Counted twice below: as a whole for the company, and narrowed to the departments of
    // `member`. Without a member the second count is 0.
    const waiting = waitingOrders(world, staff.comId)
    // As many as the list has that this figure leads to.
    const mine = findOrders(request).filter(({ orderId }) => !submitOf(world, orderId)?.checkState)
    // The two `statistics` differ: the first comes from `earningsOf` for this one person, the
    // second from `feesOf` over the orders that the company itself carries out.
    return ok(
      {
        ...staffRecord(world, staff),
        ...place,
        token,
        appId: officialAccount,
        companyInfo: world.companies.get(staff.comId),
        statistics: earningsOf(world, staff.comId, staff.staffId),
      },
      {
        version: release,
        superStaff: staff.superStaff,
        superStaffMax: staff.superStaffMax,
        roles: place.roles,
        payShareUser: registrationOf(world, staff.staffId),
        contractRegUser: world.contractRegUsers.get(staff.comId),
        workOrderPrintFlag: place.workOrderPrintFlag,
        workOutOrderPrintFlag: place.workOutOrderPrintFlag,
        statistics: feesOf(world, (order) => order.comId === staff.comId),
        uncheckWorkOrderCount: waiting.length,
        myUncheckWorkOrderCount: mine.length,
        uncheckDeptWorkOrderCount: waiting.filter(({ submitDeptId }) =>
          member?.deptIds.includes(submitDeptId),
        ).length,
        complaintCount: openComplaints(world, staff.comId),
        needOutCusQty: owedCustomers(world, staff.comId).length,
        contractCount: waitingContracts(request),
      },
    )
  },

  '/company/staffInfo/ajax/loadSelfStaffInfoForCustomer': (request) => {
    const { staff, world } = request
    const refused = withoutCompany(request)
    if (refused) return refused
    // The `!` rests on `withoutCompany` having found this id among the person's companies.
    const company = world.companies.get(staff.comId)!
    // The link between this company as a customer and the one in its `refComId`. There may be
    // none; `showInventory` then falls back to 0 and `cusRef` goes out undefined.
    const cusRef = world.cusRefs.find(
      (each) => each.cusComId === company.comId && each.comId === company.refComId,
    )
    // Seen from the buying side: work orders and notes are matched by `cusComId`. Payables are the
    // exception, as they hold the company that pays in `comId`.
    return ok(undefined, {
      version: release,
      payShareUser: registrationOf(world, staff.staffId),
      roles: standing(world, staff).roles,
      comInfo: { ...company, showInventory: cusRef?.showInventory ?? 0 },
      comStat: feesOf(world, (order) => order.cusComId === company.comId, 0),
      cusRef,
      notPayCount: world.workOrders.where(
        (order) =>
          order.cusComId === company.comId &&
          order.state === 1 &&
          order.needPay === 1 &&
          order.payState === 0,
      ).length,
      unMonthlyBillOrderCount: world.payables.where(
        ({ comId, orderType, orderState }) =>
          comId === company.comId && [4, 5].includes(orderType) && orderState === 1,
      ).length,
      contractOrderCount: world.notes.where(
        (note) => note.cusComId === staff.comId && isToSign(note),
      ).length,
      contractCount: waitingContracts(request),
    })
  },

  '/company/staffInfo/ajax/loadSelfStaffInfoForShare': ({ staff, world }) =>
    ok(undefined, {
      version: release,
      payShareUser: registrationOf(world, staff.staffId),
      roles: standing(world, staff).roles,
      comInfo: world.companies.get(staff.comId),
    }),

  '/company/staffInfo/ajax/saveRegStaffInfo': open(
    save(({ params, world, site }) => {
      const loginName = params.text('loginName')
      // Eleven digits: a 1, then one from 3 to 9, then nine more. A number that starts with 12
      // fails at its second digit.
      if (!/^1[3-9]\d{9}$/.test(loginName)) return refuse('请输入正确的手机号！')
      // Stands before the code is handed to `takeSmsCode`, so a malformed or registered number
      // doesn't get that far.
      if (world.people.find((each) => each.loginName === loginName)) {
        return refuse('此手机号已经注册，请直接登录！')
      }
      // The last check before anything is written. Below it no branch refuses, so a person isn't
      // left behind by a registration that failed.
      if (!site.takeSmsCode(loginName, params.text('smsCode'))) {
        return refuse('验证码不正确或已失效！')
      }
      // Keep the record that `add` returns: the branches below set its `comId`, and the answer is
      // built from it.
      const person = world.people.add(
        newPerson({
          loginName,
          pwd: params.text('pwd'),
          nickname: params.text('nickname') || loginName,
          openId: params.text('openId'),
        }),
      )
      // With `checkState` 1 the person is in at once; with 0 the membership waits, and
      // `listStaffInfo` leaves it out.
      const join = (comId: number, roles: OwnRole[], checkState: 0 | 1) => {
        const { staffId } = person
        world.members.add(newMember({ comId, staffId, roles, checkState }))
      }
      const inviting = world.companies.get(params.text('inviteComId'))
      const comName = params.text('comName')
      // A company name wins over an invitation: who sends both founds a company and doesn't join
      // the inviting one, though `inviteComId` still goes back in the answer.
      if (comName) {
        const company = world.companies.add(
          newCompany({
            comName,
            comType: params.text('comType') === '03' ? '03' : '01',
            linkName: params.text('linkName'),
            tel: params.text('tel'),
            address: params.text('address'),
          }),
        )
        // ROLE_CREATER is also what later keeps this person from closing the account in `unreg`.
        join(company.comId, ['ROLE_CREATER', 'ROLE_MANAGER'], 1)
        person.comId = company.comId
      } else if (inviting && isFromWasher(world, inviting, params.text('inviteStaffId'))) {
        // Has to be worked out before `join`, which would add the very membership that this search
        // looks for. An earlier member counts whatever its state.
        const isFirst = !world.members.find((each) => each.comId === inviting.comId)
        join(inviting.comId, isFirst ? ['ROLE_MANAGER'] : [], 1)
        person.comId = inviting.comId
      } else if (inviting) {
        // Unlike in the branches above, `person.comId` stays as it was, since this membership
        // still waits.
        join(inviting.comId, [], 0)
      }
      // Built after the branches, because company, staff record and roles depend on the `comId`
      // they set. The new token signs the person in without a separate login.
      return ok(undefined, {
        inviteComId: inviting?.comId,
        openId: person.openId,
        companyInfo: world.companies.get(person.comId) ?? {},
        staffInfo: staffRecord(world, person),
        roles: standing(world, person).roles,
        appId: officialAccount,
        token: site.logins.begin(person.staffId),
      })
    }),
  ),

  '/company/staffInfo/ajax/saveLoginName': save(({ params, staff, world, site, token }) => {
    const loginName = params.text('loginName')
    if (!/^1[3-9]\d{9}$/.test(loginName)) return refuse('请输入正确的手机号！')
    const owner = world.people.find((each) => each.loginName === loginName)
    // Finding oneself is fine, so a person can keep the same number and change the other fields.
    if (owner && owner !== staff) return refuse('此手机号已经绑定其他账号！')
    if (!site.takeSmsCode(loginName, params.text('smsCode'))) {
      return refuse('验证码不正确或已失效！')
    }
    // Comes before `signIn`, which gets the same object and so works on the new values.
    Object.assign(staff, { loginName, nickname: params.text('nickname'), pwd: params.text('pwd') })
    return signIn(site, staff, token)
  }),

  '/company/staffInfo/ajax/updateSelfInfo': save(({ params, staff }) => {
    const nickname = params.text('nickname')
    if (!nickname) return refuse('姓名不能为空！')
    // Whatever isn't 1 is stored as 0, a missing value included.
    const sex = params.number('sex') === 1 ? 1 : 0
    Object.assign(staff, { nickname, sex, headimgurl: params.text('headimgurl') })
    return ok()
  }),

  '/company/staffInfo/ajax/updateStaffPwd': save(({ params, staff }) => {
    if (staff.pwd !== params.text('originalPwd')) return refuse('原密码不正确！')
    // Two fields that were both left out would compare equal, so `newPwd` has to be present first.
    if (!params.has('newPwd') || params.text('newPwd') !== params.text('confirmPwd')) {
      return refuse('两次输入的新密码不一致！')
    }
    staff.pwd = params.text('newPwd')
    return ok(undefined, { message: '密码修改成功！' })
  }),

  '/company/staffInfo/ajax/unreg': ({ params, staff, world, site }) => {
    const memberships = world.members.where((each) => each.staffId === staff.staffId)
    // Looks at memberships in every company, not just the current one: a single active one as
    // creator is enough to refuse.
    if (memberships.some((each) => each.state === 1 && each.roles.includes('ROLE_CREATER'))) {
      return refuse('您是公司创建人，请先转让公司再注销账号！')
    }
    if (!site.takeSmsCode(staff.loginName, params.text('smsCode'))) {
      return refuse('验证码不正确或已失效！')
    }
    for (const each of memberships) each.state = 3
    // Clearing `loginName` frees the number, since registration looks for it among all people. It
    // has to follow `takeSmsCode`, which still needs the old number.
    Object.assign(staff, { state: 3, loginName: '', openId: '', unionid: '' })
    site.logins.endAll(staff.staffId)
    return ok()
  },

  '/company/staffInfo/ajax/listStaffInfo': ({ params, staff, world }) => {
    // A missing or zero `comId` means the current company, and a missing or zero `state` means 1.
    // For a `superStaff` of 1, -1 stands for all companies.
    const comId = params.number('comId') || staff.comId
    const state = params.number('state') || 1
    const ofEverybody = comId === -1 && staff.superStaff === 1
    // These are memberships, not people. Keyed by `staffId`, a later one replaces an earlier one
    // but keeps its place: A in company 1, B, A in company 2 becomes A in company 2, then B.
    const found = world.members.where(
      (each) =>
        (ofEverybody || each.comId === comId) && each.state === state && each.checkState === 1,
    )
    // Some work for several companies.
    const rows = [...new Map(found.map((each) => [each.staffId, each])).values()]
      .map((each) => staffRecord(world, world.people.get(each.staffId)!, each.comId))
      .map((each) => ({ ...each, topState: staff.topStaff.includes(each.staffId) ? 1 : 0 }))
    // The last function is true for marked people only if the request asks for `topState` 1;
    // otherwise the marks are just told in the rows.
    return ok(
      byLetter(
        rows,
        (row) => initial(row.nickname),
        (row) => params.number('topState') === 1 && row.topState === 1,
      ),
    )
  },

  '/company/staffInfo/ajax/updateTopState': ({ params, staff }) => {
    const id = params.number('assistId')
    // Taken out first in either case, so an id can't be in the list twice. From [5, 8], marking 5
    // gives [8, 5] and unmarking it gives [8].
    staff.topStaff = staff.topStaff.filter((each) => each !== id)
    if (params.number('topState') === 1) staff.topStaff.push(id)
    return ok()
  },
}
