// /company/companyInfo/…: companies, and the customers of a company.
import type { CompanyInfo, CusRef } from '#business/companies'
import type { World } from '../world'
import { byLetter } from '../world/letters'
import { newCompany, newTerms, termsOf } from '../world/people'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { companiesOf } from './people'
import { feesOf } from './statistics'
import { appKeyOf } from './storage-reclaimCheck'

const customerTypeNames = { 1: '月结客户', 2: '预充值客户' }

/** The terms with the names that screens show beside the codes. */
function namedTerms(world: World, terms: CusRef) {
  return {
    ...terms,
    businessUnitName: world.businessUnits.get(terms.businessUnitId)?.unitName ?? '',
    groupName: world.customerGroups.get(terms.groupId)?.groupName ?? '',
    billWorkOrderTypeName: terms.billWorkOrderType === 1 ? '送货单' : '收货单',
    customerTypeName: customerTypeNames[terms.customerType],
  }
}

/** Customers as lists show them; `refComId` tells whose customers they are, since a parent sees its subsidiaries'. */
function customersOf({ world, staff }: Request, comId: number) {
  const owners = world.subsidiaries
    .filter((each) => each.parentId === comId)
    .map((each) => each.comId)
    .concat(comId)
  const everybody = comId === -1 && staff.superStaff === 1
  return world.cusRefs
    .where((terms) => everybody || owners.includes(terms.comId))
    .map((terms) => ({ terms, company: world.companies.get(terms.cusComId)! }))
    .filter(({ company }) => company.state === 1)
    .map(({ terms, company: { comId, comName, pinyin, linkName, tel, address, gps } }) => ({
      comId,
      comName,
      pinyin,
      linkName,
      tel,
      address,
      gps,
      refComId: terms.comId,
      groupId: terms.groupId,
      businessUnitId: terms.businessUnitId,
      customerType: terms.customerType,
      customerTypeName: customerTypeNames[terms.customerType],
      topState: staff.topCustomers.includes(comId) ? 1 : 0,
    }))
}

/** Companies with what the signed-in person's own company has prepaid there. */
function withBalance(world: World, companies: CompanyInfo[], cusComId: number) {
  return companies.map((company) => {
    const terms = termsOf(world, { comId: company.comId, cusComId })
    return {
      ...company,
      contractAmount: terms?.contractAmount ?? 0,
      payBalanceAmount: terms?.balanceAmount ?? 0,
    }
  })
}

export const companyInfo: Calls = {
  '/company/companyInfo/ajax/loadMyCompanyInfoList': ({ params, staff, world }) =>
    ok(
      companiesOf(world, staff).filter(
        (company) => !params.has('comType') || company.comType === params.text('comType'),
      ),
    ),

  '/company/companyInfo/ajax/loadCompanyInfoList': ({ params, staff, world }) => {
    const companies = world.companies.where(
      (company) =>
        company.state === 1 &&
        (!params.has('comType') || company.comType === params.text('comType')) &&
        company.comName.includes(params.text('comNameLike')),
    )
    return ok(page(withBalance(world, companies, staff.comId), params))
  },

  '/company/companyInfo/ajax/loadWashingCompanyInfo': ({ params, staff, world }) => {
    const washing = world.cusRefs
      .where((terms) => terms.cusComId === staff.comId)
      .map((terms) => world.companies.get(terms.comId)!)
      .filter((company) => company.comType === '01')
    return ok(page(withBalance(world, washing, staff.comId), params).entities)
  },

  '/company/companyInfo/ajax/loadcomCustomerRef': ({ params, staff, world }) => {
    const terms = termsOf(world, { comId: params.number('washinComId'), cusComId: staff.comId })
    return terms ? ok(terms) : refuse('您还不是这家洗涤公司的客户！')
  },

  '/company/companyInfo/ajax/loadCompanyInfo': ({ params, staff, world }) => {
    const company = world.companies.get(params.number('comId') || staff.comId)
    if (!company) return refuse('公司不存在！')
    const terms = termsOf(world, { comId: staff.comId, cusComId: company.comId })
    return ok(
      {
        ...company,
        cusRef: terms && namedTerms(world, terms),
        statistics: feesOf(world, (order) => order.comId === company.comId),
      },
      { comInfo: world.companies.get(staff.comId), superStaff: staff.superStaff === 1 },
    )
  },

  '/company/companyInfo/getCurrentCompanyInfo': ({ staff, world }) => {
    const company = world.companies.get(staff.comId)
    return company ? ok({ ...company, appKey: appKeyOf(company) }) : refuse('您还没有加入公司！')
  },

  '/company/companyInfo/ajax/listCustomer': (request) => {
    const { params, staff } = request
    const groupId = params.number('groupId')
    const rows = customersOf(request, params.number('comId') || staff.comId).filter(
      (customer) => !groupId || customer.groupId === groupId,
    )
    return ok(
      byLetter(
        rows,
        (customer) => customer.pinyin,
        (customer) => params.number('topState') === 1 && customer.topState === 1,
      ),
    )
  },

  '/company/companyInfo/ajax/updateCustomerTopState': ({ params, staff }) => {
    const id = params.number('cusComId')
    staff.topCustomers = staff.topCustomers.filter((each) => each !== id)
    if (params.number('topState') === 1) staff.topCustomers.push(id)
    return ok()
  },

  '/company/companyInfo/ajax/saveCustomer': save((request) => {
    const { params, staff, world } = request
    const comName = params.text('comName')
    if (!comName) return refuse('客户名称不能为空！')
    if (customersOf(request, staff.comId).some((each) => each.comName === comName)) {
      return refuse('已经有同名的客户！')
    }
    const customer = world.companies.add(
      newCompany({
        comName,
        comType: '02',
        linkName: params.text('linkName'),
        tel: params.text('tel'),
        address: params.text('address'),
        refComId: staff.comId,
      }),
    )
    const { comId: cusComId } = customer
    world.cusRefs.add(newTerms({ comId: staff.comId, cusComId }))
    if (params.has('deptName')) {
      world.depts.add({
        comId: cusComId,
        deptName: params.text('deptName'),
        deptType: 0,
        opType: 0,
        checkPrice: 0,
        description: '',
        sort: 0,
        defaultFlag: 1,
      })
    }
    return ok(customer)
  }),

  /** A company that is in the system already becomes a customer once it has told its code. */
  '/company/companyInfo/ajax/saveCoopCustomer': save(({ params, staff, world }) => {
    const customer = world.companies.find(
      (each) =>
        each.comName === params.text('comName') &&
        each.validateCode === params.text('validateCode').toUpperCase(),
    )
    if (!customer) return refuse('公司名称或认证码不正确！')
    const parties = { comId: staff.comId, cusComId: customer.comId }
    if (termsOf(world, parties)) return refuse('此公司已经是您的客户！')
    world.cusRefs.add(newTerms(parties))
    return ok(customer)
  }),
}
