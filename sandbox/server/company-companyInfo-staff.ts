// /company/companyInfo/…: which customers somebody looks after.
import type { StaffCustomer } from '#business/companies'
import { registrationOf } from '../world/distributors'
import { byLetter } from '../world/letters'
import { type Calls, ok, type Request, refuse, save } from './call'
import { customersOf } from './company-companyInfo-customers'
import { hasRight, heads, notAllowed } from './company-staffInfo-members'
import { memberOf, staffRecord } from './people'

/** The user, or a colleague whom the request names. */
function personAsked({ params, staff, world }: Request) {
  // A `staffId` that finds nobody, or none at all, falls back to the signed-in user, so callers
  // get the user themselves here and not a refusal.
  const person = world.people.get(params.text('staffId')) ?? staff
  // The user passes without a test of membership. Anybody else must belong to the user's present
  // company, or the result is undefined, which each caller turns into a refusal.
  return person === staff || memberOf(world, person, staff.comId) ? person : undefined
}

/**
 * Narrows the references by person and then by `staffCusRefType`, and turns what is left into
 * companies sorted by their `pinyin`.
 */
function listOf(request: Request) {
  const { params, staff, world } = request
  const person = personAsked(request)
  if (!person) return refuse('员工不存在！')
  const rows = world.staffCusRefs
    .filter((each) => each.staffId === person.staffId)
    .filter((each) => each.staffCusRefType === params.number('staffCusRefType'))
    .map(({ cusComId, staffCusRefType }): StaffCustomer => {
      // The `!` relies on the reference naming a company that exists. If it didn't, the row would
      // hold nothing but `staffCusRefType`, and sorting would find no `pinyin`.
      return { ...world.companies.get(cusComId)!, staffCusRefType }
    })
  return ok(
    byLetter(rows, ({ pinyin }) => pinyin),
    {
      staffInfo: staffRecord(world, person, staff.comId),
      payShareUser: registrationOf(world, staff.staffId) ?? {},
    },
  )
}

/** The company's own customers to whom nobody sells yet. */
const unbound = (request: Request) =>
  customersOf(request, request.staff.comId).filter(
    ({ comId, refComId }) =>
      refComId === request.staff.comId &&
      !request.world.staffCusRefs.some(
        (each) => each.cusComId === comId && each.staffCusRefType === 1,
      ),
  )

export const staffCustomers: Calls = {
  '/company/companyInfo/ajax/loadStaffCustomerList': listOf,
  '/company/companyInfo/ajax/loadMyCustomerList': listOf,

  '/company/companyInfo/ajax/loadNotBindCustomerList': (request) =>
    ok(byLetter(unbound(request), ({ pinyin }) => pinyin)),

  '/company/companyInfo/ajax/saveStaffCustomer': save((request) => {
    const person = personAsked(request)
    if (!person || !hasRight(request, heads)) return notAllowed()
    // Ids come as text, and `includes` compares strictly, so '12' would not be found among numeric
    // ids without this.
    const ids = request.params.list('cusIds').map(Number)
    const free = unbound(request).map(({ comId }) => comId)
    if (!ids.length) return refuse('请选择客户！')
    // One customer who isn't free refuses the whole request before anything is written: with 3 and
    // 5 free, asking for 3 and 8 binds neither.
    if (!ids.every((id) => free.includes(id))) return refuse('所选客户已经绑定其他业务员！')
    const { staffId } = person
    // Type 1 is the one that `unbound` looks for, so these customers are gone from the list of
    // free ones at the next call.
    request.world.staffCusRefs.push(
      ...ids.map((cusComId) => ({ staffId, cusComId, staffCusRefType: 1 as const })),
    )
    return ok()
  }),

  '/company/companyInfo/ajax/removeStaffCustomer': save((request) => {
    const { params, world } = request
    const person = personAsked(request)
    if (!person || !hasRight(request, heads)) return notAllowed()
    // A row stays if either the person or the customer differs, so just the rows that match both
    // go, whatever their `staffCusRefType`. Without a match nothing changes and the answer is
    // still ok.
    world.staffCusRefs = world.staffCusRefs.filter(
      (each) => each.staffId !== person.staffId || each.cusComId !== params.number('cusComId'),
    )
    return ok()
  }),
}
