// /company/companyInfo/…: how a company comes about, what it tells of itself, and the companies that belong to it.
import type { CompanyInfo } from '#business/companies'
import { newCompany } from '../world/people'
import type { OwnRole } from '../world/staff'
import { newMember } from '../world/staff'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { accountants, hasRight } from './company-staffInfo-members'
import type { Params } from './params'
import { companiesOf, standing } from './people'

/**
 * The fields that a company's own form can set. The validateCode is not among them, so it cannot
 * be changed this way.
 */
const texts = [
  'comName',
  'linkName',
  'tel',
  'provinceId',
  'cityId',
  'areaId',
  'orgInfo',
  'address',
  'gps',
  'businessLicensePic',
] as const

/**
 * Holds every name of the list, whether sent or not, unlike companyIn for customers. A form
 * therefore has to bring the whole profile.
 */
const profileIn = (params: Params): Partial<CompanyInfo> =>
  Object.fromEntries(texts.map((name) => [name, params.text(name)]))

const flag = (params: Params, name: string) => (params.number(name) === 1 ? 1 : 0)

/** Managers and the founder change what a company tells of itself. */
function ownCompany({ world, staff, member }: Request): CompanyInfo | undefined {
  // Somebody without a membership has no roles here, so the result is undefined and the callers
  // refuse.
  const mayChange = member?.roles.some((role) => /^ROLE_(CREATER|MANAGER)$/.test(role))
  return mayChange ? world.companies.get(staff.comId) : undefined
}

const notAllowed = () => refuse('只有公司创建人和管理员才能修改公司资料！')

/** Names are alike when one holds the other, or both begin with the same four characters. */
const isAlike = (name: string, other: string) =>
  other.includes(name) || name.includes(other) || other.slice(0, 4) === name.slice(0, 4)

export const companyProfile: Calls = {
  '/company/companyInfo/ajax/loadWashingCompanyInfoList': ({ params, staff, world }) => {
    // One path serves two uses: with a comType it is a search for super staff, without one it
    // looks for names like the one being entered.
    if (params.has('comType')) {
      if (!staff.superStaff) return refuse('没有权限！')
      const companies = world.companies.where(
        ({ comName, comType, linkName, state }) =>
          state === 1 &&
          comType === params.text('comType') &&
          comName.includes(params.text('comNameLike')) &&
          linkName.includes(params.text('linkName')),
      )
      return ok(page(companies, params))
    }
    // Whoever enters a company is told those of a like name.
    const name = params.text('comName').trim()
    const types = params.list('comTypes')
    // Blue Laundry and Bluebird are alike by their first four characters, Laundry and Blue Laundry
    // because one holds the other. Only the types listed in comTypes are compared, so an empty
    // list finds nothing.
    const alike = world.companies.where(
      ({ comName, comType, state }) =>
        state === 1 && types.includes(comType) && isAlike(name, comName),
    )
    // An empty name is contained in every other and would make all companies alike, so it gets an
    // empty page.
    return ok(page(name ? alike : [], params))
  },

  '/company/companyInfo/ajax/saveCompanyInfo': save(({ params, staff, world }) => {
    const comName = params.text('comName')
    if (!comName) return refuse('公司名称不能为空！')
    // Looks at companies in any state, so the name of a stopped company stays taken.
    if (world.companies.find((company) => company.comName === comName)) {
      return refuse('此公司已经注册！')
    }
    // Whatever is not 03 becomes 01, even 02, the type that saveCustomer gives to customers.
    const comType = params.text('comType') === '03' ? '03' : '01'
    const company = world.companies.add(newCompany({ ...profileIn(params), comName, comType }))
    const { comId } = company
    const { staffId } = staff
    const roles: OwnRole[] = ['ROLE_CREATER', 'ROLE_MANAGER']
    world.members.add(newMember({ comId, staffId, roles }))
    // The user moves to the new company once the membership exists. Both steps come before
    // standing is asked for the roles in the answer, since it works from the world and the user.
    staff.comId = comId
    return ok(undefined, { roles: standing(world, staff).roles, companyInfo: company })
  }),

  '/company/companyInfo/ajax/updateCompanyInfo': save((request) => {
    const { params } = request
    const company = ownCompany(request)
    if (!company) return notAllowed()
    if (!params.has('comName')) return refuse('公司名称不能为空！')
    // The later object adds settings that are not part of the profile at registration. An alarm
    // that cannot be read as a number becomes 0.
    Object.assign(company, profileIn(params), {
      deviceNames: params.text('deviceNames'),
      workOrderPrintFlag: flag(params, 'workOrderPrintFlag'),
      workOutOrderPrintFlag: flag(params, 'workOutOrderPrintFlag'),
      customerBalanceAlarm: params.number('customerBalanceAlarm') || 0,
    })
    return ok()
  }),

  '/company/companyInfo/ajax/updateBankInfo': save((request) => {
    const { params, staff, world } = request
    // Bank details have a right of their own, checked through accountants rather than through
    // ownCompany.
    if (!hasRight(request, accountants)) return refuse('您没有修改银行账号的权限！')
    const company = world.companies.get(staff.comId)!
    for (const name of ['bankName', 'bankAccountName', 'bankAccountNo'] as const) {
      company[name] = params.text(name)
    }
    return ok()
  }),

  '/company/companyInfo/ajax/saveChangeCreater': save(({ params, staff, world, member }) => {
    if (!member?.roles.includes('ROLE_CREATER')) return refuse('只有公司创建人才能转移公司！')
    // The new creator must be an active member of the same company; membership elsewhere does not
    // count.
    const next = world.members.find(
      ({ comId, staffId, state }) =>
        comId === staff.comId && staffId === params.number('newCreaterStaffId') && state === 1,
    )
    // Choosing oneself is refused, as is an unknown or inactive member, so the company keeps
    // exactly the creator it had.
    if (!next || next === member) return refuse('请选择新的创建人！')
    // Both lists are replaced, not extended: the old creator is left as a manager, and any other
    // roles the two had in this company are gone.
    member.roles = ['ROLE_MANAGER']
    next.roles = ['ROLE_CREATER', 'ROLE_MANAGER']
    return ok()
  }),

  '/company/companyInfo/ajax/loadCompanyList': ({ params, staff, world }) =>
    ok(page(companiesOf(world, staff), params)),

  '/company/companyInfo/loadSubCompanyList': ({ staff, world }) =>
    ok(
      world.subsidiaries
        .where(({ parentId }) => parentId === staff.comId)
        .map(({ id, comId }) => ({
          id,
          subComId: comId,
          subComName: world.companies.get(comId)!.comName,
        })),
    ),

  '/company/companyInfo/removeSubCompany': save(({ params, staff, world }) => {
    const link = world.subsidiaries.get(params.text('id'))
    // An unknown id and a link of another parent are refused alike. Removal cuts only the link;
    // the company itself stays.
    if (link?.parentId !== staff.comId) return refuse('记录不存在！')
    world.subsidiaries.remove(link.id)
    return ok()
  }),

  /** Whoever knows a company's code has been told it there. */
  '/company/companyInfo/ajax/saveSubCompany': save(({ params, staff, world }) => {
    const company = world.companies.find(
      ({ comName, validateCode }) =>
        comName === params.text('comName') &&
        validateCode === params.text('validateCode').toUpperCase(),
    )
    // A company cannot become its own subsidiary, and the refusal is the same as for a wrong name
    // or code.
    if (!company || company.comId === staff.comId) return refuse('公司名称或认证码不正确！')
    const link = { parentId: staff.comId, comId: company.comId }
    if (
      world.subsidiaries.find((one) => one.parentId === staff.comId && one.comId === link.comId)
    ) {
      return refuse('此公司已经是您的子公司！')
    }
    // From here on, customersOf counts the subsidiary's customers among those of the parent.
    world.subsidiaries.add(link)
    return ok()
  }),
}
