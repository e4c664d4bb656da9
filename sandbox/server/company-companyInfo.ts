// /company/companyInfo/…: companies. Those of them who are a company's customers have a file of their own.
import type { CompanyInfo, CusRef } from '#business/companies'
import type { World } from '../world'
import type { WorkOrder } from '../world/newWorkOrder'
import { termsOf } from '../world/people'
import { type Calls, ok, page, refuse } from './call'
import { customerTypeNames } from './company-companyInfo-customers'
import { companiesOf, memberOf } from './people'
import { feesOf, waitingOrders } from './statistics'
import { appKeyOf } from './storage-reclaimCheck'

/** The terms with this month's fees, and with the names that screens show beside the codes. */
function namedTerms(world: World, terms: CusRef) {
  const { comId, cusComId } = terms
  // Orders count for the fees if both companies match, since the customer may also have orders at
  // other washing companies.
  const isTheirs = (order: WorkOrder) => order.comId === comId && order.cusComId === cusComId
  // Codes without a matching unit or group give an empty name, so screens get text in any case.
  // The terms themselves are copied, and the names never reach the stored record.
  return {
    ...terms,
    monthAmount: feesOf(world, isTheirs).monthIncome,
    businessUnitName: world.businessUnits.get(terms.businessUnitId)?.unitName ?? '',
    groupName: world.customerGroups.get(terms.groupId)?.groupName ?? '',
    billWorkOrderTypeName: terms.billWorkOrderType === 1 ? '送货单' : '收货单',
    customerTypeName: customerTypeNames[terms.customerType],
  }
}

/** Who of the washing company sells to this customer: others may wash for it, too. */
function sellerOf(world: World, { comId, cusComId }: CusRef) {
  // A reference tells the person and the customer but not for which company the person sells.
  // `memberOf` supplies that link; without it the seller of another washing company could be
  // found. The first match wins.
  const seller = world.staffCusRefs.find(
    (each) =>
      each.cusComId === cusComId && each.staffCusRefType === 1 && memberOf(world, each, comId),
  )
  // Undefined when nobody sells to the customer. Otherwise the person must exist, as their
  // `nickname` is read without a test.
  return seller && { ...seller, staffName: world.people.get(seller.staffId)!.nickname }
}

/** Companies with what the signed-in person's own company has prepaid there. */
function withBalance(world: World, companies: CompanyInfo[], cusComId: number) {
  // In each lookup the listed company is the one that washes, and `cusComId` stays the same. A
  // company without terms for that customer shows 0 for both amounts.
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

  /** With a customer's `comId` those who wash for it; with none, or -1, everybody. */
  '/company/companyInfo/ajax/loadCompanyInfoList': ({ params, staff, world }) => {
    // This `comId` is a customer's, though the companies listed are those who wash. With 0 or -1
    // the test below stops at `cusComId <= 0` and no terms are looked up; with 12, a company stays
    // only if its terms with customer 12 have state 1.
    const cusComId = params.number('comId')
    const companies = world.companies.where(
      (company) =>
        company.state === 1 &&
        (cusComId <= 0 || termsOf(world, { comId: company.comId, cusComId })?.state === 1) &&
        (!params.has('comType') || company.comType === params.text('comType')) &&
        company.comName.includes(params.text('comNameLike')),
    )
    // The balances are those of the user's own company, even when the request names another
    // customer to filter by.
    return ok(page(withBalance(world, companies, staff.comId), params))
  },

  '/company/companyInfo/ajax/loadWashingCompanyInfo': ({ staff, world }) => {
    // Goes from the terms in which the user's company is the customer to the company on the other
    // side, and keeps those of type '01'. Each of the terms must name an existing company, because
    // `comType` is read at once.
    const washing = world.cusRefs
      .where((terms) => terms.cusComId === staff.comId)
      .map((terms) => world.companies.get(terms.comId)!)
      .filter((company) => company.comType === '01')
    return ok(withBalance(world, washing, staff.comId))
  },

  '/company/companyInfo/ajax/loadcomCustomerRef': ({ params, staff, world }) => {
    // The user's company is the customer here and the requested one does the washing. In
    // loadCompanyInfo the roles are the other way round, so the two arguments must not be swapped.
    const terms = termsOf(world, { comId: params.number('washinComId'), cusComId: staff.comId })
    if (!terms) return refuse('您还不是这家洗涤公司的客户！')
    // Servers that add in fractions are off by a hair.
    return ok({ ...terms, balanceAmount: terms.balanceAmount * (1 - Number.EPSILON) })
  },

  '/company/companyInfo/ajax/loadCompanyInfo': ({ params, staff, world }) => {
    // `||` and not `??`, so that a `comId` of 0 also means the user's own company.
    const company = world.companies.get(params.number('comId') || staff.comId)
    if (!company) return refuse('公司不存在！')
    // The company shown is taken as a customer of the user's company. Without such terms both
    // `cusRef` and `staffCusRef` stay undefined, while `statistics` is still worked out, from the
    // orders where the shown company is `comId`.
    const terms = termsOf(world, { comId: staff.comId, cusComId: company.comId })
    return ok(
      {
        ...company,
        cusRef: terms && namedTerms(world, terms),
        statistics: feesOf(world, (order) => order.comId === company.comId),
      },
      {
        comInfo: world.companies.get(staff.comId),
        superStaff: staff.superStaff === 1,
        superStaffMax: staff.superStaffMax === 1,
        uncheckWorkOrderCount: waitingOrders(world, staff.comId).length,
        staffCusRef: terms && sellerOf(world, terms),
      },
    )
  },

  '/company/companyInfo/getCurrentCompanyInfo': ({ staff, world }) => {
    // The one call here that adds the `appKey`, and it does so for the user's own company alone:
    // no id is read from the request.
    const company = world.companies.get(staff.comId)
    return company ? ok({ ...company, appKey: appKeyOf(company) }) : refuse('您还没有加入公司！')
  },
}
