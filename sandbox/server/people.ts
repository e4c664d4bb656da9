// How the server tells its clients about a person: several modules answer with it.
import type { CompanyInfo } from '#business/companies'
import type { StaffInfo } from '#business/staff'
import type { Role } from '#runtime'
import type { World } from '../world'
import type { Person } from '../world/people'
import type { Member } from '../world/staff'
import { type Answer, ok, refuse } from './call'
import type { Site } from './site'

/** App id of the official account that the sandbox plays. */
export const officialAccount = 'wx-sandbox'

const roleNames: Record<Role, string> = {
  ROLE_CREATER: '创建人',
  ROLE_MANAGER: '管理员',
  ROLE_DEPT_MANAGER: '部门主管',
  ROLE_OFFICE: '行政管理',
  ROLE_FINANCE: '财务员',
  ROLE_BUSINESS: '业务员',
  ROLE_WAREHOUSING: '入库员',
  ROLE_ORDERPICKER: '配货员',
  ROLE_RECEIVING: '收货员',
  ROLE_USER: '普通员工',
}

/** The companies that a person may work in. */
export function companiesOf(world: World, person: Person): CompanyInfo[] {
  return world.members
    .where((each) => each.staffId === person.staffId && each.state === 1 && each.checkState === 1)
    .map((each) => world.companies.get(each.comId)!)
    .filter((company) => company.state === 1)
}

/** What a person is to a company, also when they were stopped, have left or wait to be let in. */
export const memberOf = (
  world: World,
  { staffId }: Pick<Person, 'staffId'>,
  comId: number,
): Member | undefined =>
  world.members.find((each) => each.staffId === staffId && each.comId === comId)

/** Whether the platform has stopped the person, or the company where they work has, and no other one is left. */
export const isStopped = (world: World, person: Person): boolean =>
  person.state !== 1 ||
  (memberOf(world, person, person.comId)?.state === 2 && !companiesOf(world, person).length)

/** A person as a company knows them; without one named, the company they work in at the moment. */
export function staffRecord(world: World, person: Person, comId = person.comId): StaffInfo {
  const member = memberOf(world, person, comId)
  const { staffId, nickname, loginName, sex, headimgurl, openId, unionid } = person
  const roles: Role[] = member && !member.roles.length ? ['ROLE_USER'] : (member?.roles ?? [])
  const depts = (member?.deptIds ?? []).map((id) => world.depts.get(id)!)
  // Washing companies tell by `checkState` alone who waits to be let in.
  const isWashing = world.companies.get(comId)?.comType === '01'
  const state = !isWashing && member?.checkState === 0 ? 0 : (member?.state ?? 1)
  return {
    staffId,
    comId,
    nickname,
    loginName,
    sex,
    headimgurl,
    openId,
    unionid,
    deptId: depts.map((dept) => dept.deptId).join(),
    deptName: depts.map((dept) => dept.deptName).join(),
    roleName: roles.join(),
    roleCname: roles.map((role) => roleNames[role]).join(),
    state,
    stateName: ['待审核', '正常', '已停用', '已删除'][state]!,
    checkState: member?.checkState ?? 1,
  }
}

/** What a person is in their present company, as the client's login record keeps it. */
export function standing(world: World, person: Person) {
  const company = world.companies.get(person.comId)
  return {
    comId: company?.comId ?? '',
    comName: company?.comName ?? '',
    comType: company?.comType ?? '',
    deviceNames: company?.deviceNames ?? '',
    workOrderPrintFlag: company?.workOrderPrintFlag ?? 0,
    workOutOrderPrintFlag: company?.workOutOrderPrintFlag ?? 0,
    roles: staffRecord(world, person).roleName || 'ROLE_USER',
  }
}

/** Signs a person in, unless they are; every way to sign in answers alike. */
export function signIn(site: Site, person: Person, token?: string): Answer {
  if (isStopped(site.world, person)) return refuse('您的账号已停用，请联系公司管理员！')
  const companies = companiesOf(site.world, person)
  // Stopped by one company, they go on in another.
  if (memberOf(site.world, person, person.comId)?.state === 2) person.comId = companies[0]!.comId
  return ok(undefined, {
    ...standing(site.world, person),
    superStaff: person.superStaff,
    superStaffMax: person.superStaffMax,
    appId: officialAccount,
    token: token ?? site.logins.begin(person.staffId),
    staffInfo: staffRecord(site.world, person),
  })
}
