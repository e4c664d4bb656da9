// /company/staffInfo/…: the people of a company, or of one of its customers, as its managers see and change them.
import type { DeptStaff } from '#business/staff'
import type { RecordState, Role } from '#runtime'
import type { World } from '../world'
import { byLetter, initial } from '../world/letters'
import { newPerson, type Person, termsOf } from '../world/people'
import { type Member, newMember, type OwnRole, placeMember } from '../world/staff'
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'
import { companiesOf, memberOf, staffRecord } from './people'
import { readMessage } from './sys-messageInfo'

/**
 * The lists build on each other: `office` takes in the managers, and `heads` takes in the office.
 * A role added here therefore gains the rights of all lists below, `accountants` included.
 */
const managers: Role[] = ['ROLE_CREATER', 'ROLE_MANAGER']
export const office: Role[] = [...managers, 'ROLE_OFFICE']
/** They look after departments. */
export const heads: Role[] = [...office, 'ROLE_DEPT_MANAGER']
export const accountants: Role[] = [...managers, 'ROLE_FINANCE']

/** The company that a request is about: the user's own, or a customer of it. */
export function companyAsked(
  { params, staff, world }: Request,
  comId = params.number('comId') || staff.comId,
): number | undefined {
  const isOwn = comId === staff.comId
  // Another company counts only if there are terms between it and the user's company with that one
  // as the customer. Otherwise the result is undefined, which callers have to treat as a refusal
  // or as nothing found.
  return isOwn || termsOf(world, { comId: staff.comId, cusComId: comId }) ? comId : undefined
}

export const hasRight = ({ member }: Request, roles: Role[]): boolean =>
  !!member?.roles.some((role) => roles.includes(role))

export const notAllowed = () => refuse('您没有管理员工和部门的权限！')
const missing = () => refuse('员工不存在！')

/** Answers for the member that the request names, once it is clear that the user may change them. */
const change = (roles: Role[], run: (member: Member, request: Request) => Answer) =>
  save((request) => {
    // Rights are checked before the member is looked up, so somebody without them cannot learn
    // from the answer whether a person works there. `run` can count on a member of the company
    // asked about.
    const comId = companyAsked(request)
    if (!comId || !hasRight(request, roles)) return notAllowed()
    const member = memberOf(request.world, { staffId: request.params.number('staffId') }, comId)
    return member ? run(member, request) : missing()
  })

/**
 * Empty entries and the general `ROLE_USER` are dropped, so that a member's own roles hold only
 * what was given to them in particular.
 */
const rolesIn = ({ params }: Request) =>
  params.repeated('roleNames').filter((role) => role && role !== 'ROLE_USER') as OwnRole[]

const deptIdsIn = ({ params, world }: Request, comId: number): number[] =>
  params
    .split('deptId')
    .map(Number)
    .filter((id) => world.depts.get(id)?.comId === comId)

/** Somebody new, or a person who has an account already: that stays as it is. */
function add(request: Request, comId: number | undefined): Answer {
  const { params, world } = request
  if (!comId || !hasRight(request, managers)) return notAllowed()
  const loginName = params.text('loginName')
  if (!/^1[3-9]\d{9}$/.test(loginName)) return refuse('请输入正确的手机号！')
  let person = world.people.find((each) => each.loginName === loginName)
  // The form has to know whose number it is: for a new number `staffId` must be empty, for a known
  // one it must be that person's id. If the number belongs to person 12 and the form sends no id,
  // it is refused, so nobody is added by a mistyped number unnoticed.
  if (String(person?.staffId ?? '') !== params.text('staffId')) {
    return refuse('手机号与账号不一致，请重新输入手机号！')
  }
  if (!person) {
    const [nickname, pwd] = [params.text('nickname'), params.text('pwd')]
    // The password has to arrive as 32 lowercase hexadecimal digits. Name and password are asked
    // for only here, because an existing account keeps its own.
    if (!nickname || !/^[0-9a-f]{32}$/.test(pwd)) return refuse('请输入姓名和密码！')
    person = world.people.add(newPerson({ loginName, nickname, pwd }))
  }
  const { staffId } = person
  const earlier = memberOf(world, person, comId)
  // Only state 3 lets somebody be added again; a member who is merely stopped still counts as
  // being in the company.
  if (earlier && earlier.state !== 3) return refuse('此员工已经在公司里！')
  const given = { roles: rolesIn(request), deptIds: deptIdsIn(request, comId) }
  // The earlier record is revived rather than joined by a second one, so a person has one
  // membership for each company. Roles and departments are those of the new form.
  if (earlier) Object.assign(earlier, given, { state: 1, checkState: 1 })
  else world.members.add(newMember({ comId, staffId, ...given }))
  // Only a person without a current company is moved into this one; whoever works in another stays
  // there.
  person.comId ||= comId
  return ok()
}

/** A member in the list of a department. */
const inDept = (world: World, member: Member, deptId: number): DeptStaff => ({
  ...staffRecord(world, world.people.get(member.staffId)!, member.comId),
  roleType: member.headOf.includes(deptId) ? 1 : 0,
  distributionFlag: member.distributionFlag,
})

const grouped = (rows: DeptStaff[]) => byLetter(rows, ({ nickname }) => initial(nickname))

function membersOf(request: Request, state: RecordState = 1): Member[] {
  // If the company may not be asked about, this is undefined and the list comes out empty.
  const comId = companyAsked(request)
  return request.world.members.where((each) => each.comId === comId && each.state === state)
}

/** Whoever is stopped or has left goes on in another company, if there is one; otherwise they are signed out. */
function leave({ world, site }: Request, { comId, staffId }: Member): void {
  const person = world.people.get(staffId) as Person
  // Somebody who is currently in another company notices nothing: neither their company nor their
  // login is touched.
  if (person.comId !== comId) return
  const [next] = companiesOf(world, person)
  if (next) person.comId = next.comId
  else site.logins.endAll(staffId)
}

export const members: Calls = {
  /** With the whole account, as far as it is known. */
  '/company/staffInfo/ajax/checkLoginName': ({ params, world }) => {
    const loginName = params.text('loginName')
    if (!/^1[3-9]\d{9}$/.test(loginName)) return refuse('请输入正确的手机号！')
    // A well-formed number that nobody uses is a success without data, which tells the form that
    // the person is new.
    const person = world.people.find((each) => each.loginName === loginName)
    return ok(person && staffRecord(world, person))
  },

  '/company/staffInfo/ajax/saveStaffInfo': save((request) => add(request, request.staff.comId)),

  '/company/staffInfo/ajax/saveCustomerStaffInfo': save((request) =>
    add(request, companyAsked(request)),
  ),

  '/company/staffInfo/ajax/loadStaffInfo': (request) => {
    const { params, world, staff } = request
    const person = world.people.get(params.text('staffId'))
    const comId = companyAsked(request)
    if (!person || !comId) return missing()
    readMessage(request)
    if (memberOf(world, person, comId)) {
      const record = staffRecord(world, person, comId)
      // At customers and makers only `state` tells who waits to be let in.
      const isWashing = world.companies.get(comId)?.comType === '01'
      return ok(isWashing ? record : { ...record, checkState: 0 })
    }
    // Somebody who is not a member of the company is shown only to super staff, and then without
    // reference to a company.
    return staff.superStaff ? ok(staffRecord(world, person)) : missing()
  },

  '/company/staffInfo/ajax/updateStaffInfo': change(managers, (member, request) => {
    const { params, world } = request
    if (!params.has('nickname')) return refuse('姓名不能为空！')
    // The name belongs to the person and not to the membership, so it changes in all their
    // companies.
    world.people.get(member.staffId)!.nickname = params.text('nickname')
    // The creator keeps their roles whatever the form sends, so a company cannot lose its creator
    // by an edit.
    if (!member.roles.includes('ROLE_CREATER')) member.roles = rolesIn(request)
    // Whoever loses the role of heads heads nothing any more.
    const isHead = member.roles.includes('ROLE_DEPT_MANAGER')
    placeMember(member, deptIdsIn(request, member.comId), isHead ? member.headOf : [])
    return ok()
  }),

  '/company/staffInfo/ajax/updateStaffCompanyState': change(managers, (member, request) => {
    const state = request.params.number('state') as RecordState
    if (member.roles.includes('ROLE_CREATER')) return refuse('不能停用或删除公司创建人！')
    // The state is set before `leave` looks for the companies that remain, so that the search runs
    // on the changed membership.
    member.state = state
    if (state === 1) member.checkState = 1
    else leave(request, member)
    const person = request.world.people.get(member.staffId)!
    // A person who already has a current company stays in it when this membership is taken up
    // again.
    if (state === 1) person.comId ||= member.comId
    return ok()
  }),

  '/company/staffInfo/ajax/loadStaffInfoListForManage': (request) => {
    const { params, world } = request
    const deptId = params.number('deptId')
    // Without a state, active members are listed, as 0 falls back to 1.
    const state = (params.number('state') || 1) as RecordState
    // A `deptId` of 0 or none lists the whole company; `roleType` then says nothing about heads.
    const rows = membersOf(request, state).filter(
      ({ deptIds }) => !deptId || deptIds.includes(deptId),
    )
    return ok(grouped(rows.map((member) => inDept(world, member, deptId))), {
      deptInfo: world.depts.get(deptId),
    })
  },

  '/company/staffInfo/ajax/loadStaffInfoListNotInDept': (request) => {
    const deptId = request.params.number('deptId')
    const rows = membersOf(request).filter(({ deptIds }) => !deptIds.includes(deptId))
    return ok(grouped(rows.map((member) => inDept(request.world, member, deptId))))
  },

  '/company/staffInfo/ajax/saveStaffToDept': save((request) => {
    const { params, world } = request
    const dept = world.depts.get(params.text('deptId'))
    if (!hasRight(request, heads) || !dept || dept.comId !== companyAsked(request)) {
      return notAllowed()
    }
    const ids = params.split('staffId').map(Number)
    const chosen = membersOf(request).filter(({ staffId }) => ids.includes(staffId))
    // All or nothing: if three ids are sent and only two are active members, nobody is moved. The
    // check stands before the loop for that reason.
    if (!chosen.length || chosen.length < ids.length) return missing()
    // The set keeps a department from being listed twice for somebody who is in it already.
    for (const member of chosen) member.deptIds = [...new Set([...member.deptIds, dept.deptId])]
    return ok()
  }),

  '/company/staffInfo/ajax/removeDeptStaff': change(heads, (member, { params }) => {
    const deptId = params.number('deptId')
    placeMember(
      member,
      member.deptIds.filter((id) => id !== deptId),
    )
    return ok()
  }),

  '/company/staffInfo/ajax/updateDistributionFlag': change(heads, (member, { params }) => {
    // Anything other than 1 turns the flag off.
    member.distributionFlag = params.number('distributionFlag') === 1 ? 1 : 0
    return ok()
  }),

  '/company/deptInfo/ajax/updateStaffRole': change(heads, (member, { params }) => {
    const deptId = params.number('deptId')
    if (!member.deptIds.includes(deptId)) return refuse('此员工不在这个部门！')
    // The department is taken out first and put back only for `roleType` 1, so it cannot be listed
    // twice. With `headOf` [3, 5] and department 5, `roleType` 1 gives [3, 5] again and any other
    // value gives [3].
    const others = member.headOf.filter((id) => id !== deptId)
    const headOf = params.number('roleType') === 1 ? [...others, deptId] : others
    placeMember(member, member.deptIds, headOf)
    return ok()
  }),
}
