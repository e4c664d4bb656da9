// /company/companyInfo/…: the customers of a company, and what it has agreed with each.
import type { CusRef } from '#business/companies'
import type { RecordState } from '#runtime'
import { byLetter } from '../world/letters'
import { newCompany, newTerms, termsOf } from '../world/people'
import { signProspect } from '../world/prospects'
import { newDept } from '../world/staff'
import { type Calls, ok, type Request, refuse, save } from './call'
import type { Params } from './params'

/**
 * Keyed by the customerType of the terms, from which customersOf takes the name shown in lists.
 */
export const customerTypeNames = { 1: '月结客户', 2: '预充值客户' }

/** Customers in the lists' own order; `refComId` tells whose they are, since a parent sees its subsidiaries'. */
export function customersOf({ world, staff }: Request, comId: number, state: RecordState = 1) {
  // Takes in one level of subsidiaries and the company itself: company 5 with the subsidiaries 8
  // and 9 gives 8, 9 and 5. Subsidiaries of 8 are not followed.
  const owners = world.subsidiaries
    .where((each) => each.parentId === comId)
    .map((each) => each.comId)
    .concat(comId)
  // A comId of -1 asks for the customers of all companies, but only for super staff. For others it
  // is an ordinary id.
  const everybody = comId === -1 && staff.superStaff === 1
  const found = world.cusRefs.where(
    (terms) => (everybody || owners.includes(terms.comId)) && terms.state === state,
  )
  // Among everybody's, a customer of several companies stands once.
  const told = everybody ? new Map(found.map((terms) => [terms.cusComId, terms])).values() : found
  // The state asked for is that of the terms, while the company itself must be in state 1 in any
  // case. A customer stopped by one company can so be listed under its stopped ones, but a company
  // that is itself stopped appears in no list.
  return [...told]
    .map((terms) => ({ terms, company: world.companies.get(terms.cusComId)! }))
    .filter(({ company }) => company.state === 1)
    .map(({ terms, company }) => ({
      ...company,
      refComId: terms.comId,
      groupId: terms.groupId,
      businessUnitId: terms.businessUnitId,
      corpState: terms.corpState,
      customerType: terms.customerType,
      customerTypeName: customerTypeNames[terms.customerType],
      topState: staff.topCustomers.includes(company.comId) ? 1 : 0,
    }))
}

/**
 * Derived from the result of customersOf, so a field added there is known to the filters too.
 */
type Customer = ReturnType<typeof customersOf>[number]

/** Lists are asked by codes of their own: 1 signed with linen there, 2 signed without, 3 not signed, 4 ended. */
function isAsked({ world }: Request, asked: number, { comId, corpState }: Customer): boolean {
  if (asked === 3) return corpState === 0
  if (asked === 4) return corpState === 6
  // Codes 3 and 4 are answered above, before the chips are searched. Chips in state 3 do not count
  // as linen at the customer.
  const hasLinen = !!world.chips.find(
    (chip) => chip.place === 'customer' && chip.atComId === comId && chip.state !== 3,
  )
  // For a signed customer with linen, code 1 compares true with true and matches, while code 2
  // compares true with false and does not. Without linen it is the other way round.
  return corpState === 3 && hasLinen === (asked === 1)
}

/** Some terms are sent under their own name, the others as fields of a record within the customer's. */
function termsIn(params: Params): Partial<CusRef> {
  const sent = params.texts()
  // Terms are made here only for their field names, so the zero ids have no effect. A field added
  // to newTerms is accepted from forms without a change here.
  const known = Object.keys(newTerms({ comId: 0, cusComId: 0 }))
  const codes = known.flatMap((name) => {
    // The prefixed name wins when both are sent. The ids of the parties and the state are skipped,
    // so a form cannot hand terms to another company or revive them. Unsent fields are left out,
    // so that updateCustomer keeps their values.
    const text = sent[`cusRef.${name}`] ?? sent[name]
    if (/^(comId|cusComId|state)$/.test(name) || text === undefined) return []
    // Text that is no number becomes 0. Only sendProductRatio may stay empty, which keeps an empty
    // ratio apart from a ratio of 0. The outer brackets are undone by flatMap, which leaves the
    // pair of name and value.
    return [[name, text === '' && name === 'sendProductRatio' ? '' : Number(text) || 0]]
  })
  return Object.fromEntries(codes)
}

const texts = ['comName', 'credentialName', 'linkName', 'tel', 'address', 'gps'] as const
/**
 * These are turned into numbers, with 0 for whatever cannot be read; the fields of texts are
 * stored as sent.
 */
const counts = ['roomOneQty', 'roomTwoQty', 'roomThreeQty', 'bedQty'] as const

/** What a form says of the customer itself. */
function companyIn(params: Params) {
  const sent = params.texts()
  // Fields that the form lacks are left out rather than emptied, so a partial form changes only
  // what it holds.
  const isSent = (name: string) => sent[name] !== undefined
  return Object.fromEntries([
    ...texts.filter(isSent).map((name) => [name, sent[name]]),
    ...counts.filter(isSent).map((name) => [name, Number(sent[name]) || 0]),
  ])
}

export const customers: Calls = {
  '/company/companyInfo/ajax/listCustomer': (request) => {
    const { params, staff, world } = request
    const state = (params.number('state') || 1) as RecordState
    // A 0 in any of these switches its filter off.
    const [groupId, businessUnitId, corpState, refStaffId] = [
      params.number('groupId'),
      params.number('businessUnitId'),
      params.number('corpState'),
      params.number('refStaffId'),
    ]
    const isTheirs = ({ comId }: Customer) =>
      world.staffCusRefs.some((each) => each.staffId === refStaffId && each.cusComId === comId)
    // An empty comName matches every customer, since every text includes the empty one.
    const rows = customersOf(request, params.number('comId') || staff.comId, state).filter(
      (customer) =>
        (!groupId || customer.groupId === groupId) &&
        (!businessUnitId || customer.businessUnitId === businessUnitId) &&
        (!corpState || isAsked(request, corpState, customer)) &&
        (!refStaffId || isTheirs(customer)) &&
        customer.comName.includes(params.text('comName')),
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
    // The id is taken out before it may be added again, so it never stands twice, and a customer
    // put on top anew moves to the end of the list.
    staff.topCustomers = staff.topCustomers.filter((each) => each !== id)
    if (params.number('topState') === 1) staff.topCustomers.push(id)
    return ok()
  },

  /** A customer is stopped, restored and deleted for one company: others may go on working with it. */
  '/company/companyInfo/ajax/updateState': save(({ params, staff, world }) => {
    const comId = params.number('comId')
    const state = params.number('state') as RecordState
    // Terms of the user's company come first: if there are any, only they change. Going straight
    // to the company's own state would stop it for everybody who works with it.
    const terms = termsOf(world, { comId: staff.comId, cusComId: comId })
    if (terms) {
      terms.state = state
      return ok()
    }
    // Without terms the request is about the company itself, which takes its creator or super
    // staff.
    const isCreater = world.members.find(
      (each) =>
        each.staffId === staff.staffId &&
        each.comId === comId &&
        each.roles.includes('ROLE_CREATER'),
    )
    const company = world.companies.get(comId)
    if (!company || !(isCreater || staff.superStaff)) {
      return refuse('只有公司创建人才能停用公司！')
    }
    company.state = state
    return ok()
  }),

  '/company/companyInfo/saveAllShowInventory': save(({ params, staff, world }) => {
    const showInventory = params.number('showInventory') === 1 ? 1 : 0
    for (const terms of world.cusRefs.where((each) => each.comId === staff.comId)) {
      terms.showInventory = showInventory
    }
    return ok()
  }),

  '/company/companyInfo/ajax/saveCustomer': save((request) => {
    const { params, staff, world } = request
    const comName = params.text('comName')
    if (!comName) return refuse('客户名称不能为空！')
    // Compares with the customers in state 1 of the company and its subsidiaries, so the name of a
    // stopped or deleted customer can be used again.
    if (customersOf(request, staff.comId).some((each) => each.comName === comName)) {
      return refuse('已经有同名的客户！')
    }
    // The company is added first because the terms and the department below need its new comId.
    const customer = world.companies.add(
      newCompany({ ...companyIn(params), comName, comType: '02', refComId: staff.comId }),
    )
    const { comId: cusComId } = customer
    // The ids stand after the sent terms, so they win over anything from the form.
    world.cusRefs.add(newTerms({ ...termsIn(params), comId: staff.comId, cusComId }))
    signProspect(world, staff.comId, customer)
    if (params.has('deptName')) {
      const deptName = params.text('deptName')
      world.depts.add(newDept({ comId: cusComId, deptName, defaultFlag: 1 }))
    }
    return ok(customer)
  }),

  '/company/companyInfo/ajax/updateCustomer': save(({ params, staff, world }) => {
    const terms = world.cusRefs.get(params.text('cusRef.refId'))
    const customer = world.companies.get(params.text('comId'))
    // The terms must link exactly this customer with the user's company. Without this check, an id
    // of other terms would let a user change a company that is not a customer.
    if (!customer || terms?.cusComId !== customer.comId || terms.comId !== staff.comId) {
      return refuse('此公司不是您的客户！')
    }
    if (!params.has('comName')) return refuse('客户名称不能为空！')
    // What the form says of the customer goes into its company record, which other companies
    // working with it see as well. The terms hold for the user's company alone.
    Object.assign(customer, companyIn(params))
    Object.assign(terms, termsIn(params))
    return ok()
  }),

  /** A company that is in the system already becomes a customer once it has told its code. */
  '/company/companyInfo/ajax/saveCoopCustomer': save(({ params, staff, world }) => {
    // The code may be typed in small letters: ab12 finds AB12. Name and code must both fit the
    // same company.
    const customer = world.companies.find(
      (each) =>
        each.comName === params.text('comName') &&
        each.validateCode === params.text('validateCode').toUpperCase(),
    )
    if (!customer) return refuse('公司名称或认证码不正确！')
    const parties = { comId: staff.comId, cusComId: customer.comId }
    const earlier = termsOf(world, parties)
    if (earlier && earlier.state !== 3) return refuse('此公司已经是您的客户！')
    // A deleted customer gets its earlier terms back with all their settings, so a pair of
    // companies does not end up with two sets of terms.
    if (earlier) earlier.state = 1
    else world.cusRefs.add(newTerms(parties))
    return ok(customer)
  }),
}
