// /company/comBookCustomer/…: hotels that distributors file, to be given to washing companies and won by them.
import type { World } from '../world'
import { format, now } from '../world/calendar'
import { newProspect, type Prospect } from '../world/prospects'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

/** With the words for its codes. */
function told({ dicts, people }: World, prospect: Prospect) {
  // Compares as numbers because `dictValue` may be text. An unknown code gives an empty name, but
  // the dictionary itself must exist under `key`.
  const name = (key: string, code: number) =>
    dicts[key]!.find(({ dictValue }) => Number(dictValue) === code)?.dictName ?? ''
  return {
    ...prospect,
    // None before the talks.
    bookState: prospect.bookState || undefined,
    refStateName: name('book_cus_ref_state', prospect.refState),
    bookStateName: name('book_cus_book_state', prospect.bookState),
    nickname: people.get(prospect.createUser)?.nickname ?? '',
  }
}

/**
 * Filters the valid prospects by who may see them and by the search form. An empty text is
 * contained in every text and so doesn't narrow the search, whereas codes need `has`, because 0 is
 * a code that can be asked for. The dates compare the first ten characters of `createTime`, so
 * both the first and the last day are included.
 */
function listOf({ world, params }: Request, isTheirs: (prospect: Prospect) => boolean): Answer {
  const texts = ['cusComName', 'legalName', 'tel'] as const
  const codes = ['refState', 'bookState'] as const
  const [from, to] = [params.text('startDate'), params.text('endDate')]
  const found = world.prospects
    .where(
      (each) =>
        each.state === 1 &&
        isTheirs(each) &&
        texts.every((name) => each[name].includes(params.text(name))) &&
        codes.every((name) => !params.has(name) || each[name] === params.number(name)) &&
        (!from || each.createTime.slice(0, 10) >= from) &&
        (!to || each.createTime.slice(0, 10) <= to),
    )
    .reverse()
  // Cut into pages first, so that names are looked up only for the rows shown.
  const { entities, ...pages } = page(found, params)
  return ok({ ...pages, entities: entities.map((each) => told(world, each)) })
}

/** Distributors know what they have filed, companies what they were given, the platform knows all. */
const isKnownTo = ({ staff }: Request, { createUser, comId }: Prospect) =>
  staff.superStaff === 1 || createUser === staff.staffId || (!!comId && comId === staff.comId)

/** Does something to one that the user knows. */
function change(request: Request, id: string | undefined, run: (prospect: Prospect) => Answer) {
  // A prospect that is missing, deleted or unknown to the user gets the same refusal, and `run`
  // isn't called. Callers therefore check only what is particular to their own step.
  const prospect = request.world.prospects.get(id)
  const isThere = prospect?.state === 1 && isKnownTo(request, prospect)
  return isThere ? run(prospect) : refuse('报备客户不存在！')
}

/**
 * Used for filing and for updating. `Object.assign` copies every field listed here, so an update
 * has to send the whole form; a field left out doesn't keep its old value.
 */
const readForm = (params: Params): Partial<Prospect> => ({
  cusComName: params.text('cusComName'),
  legalName: params.text('legalName'),
  tel: params.text('tel'),
  address: params.text('address'),
  roomQty: params.number('roomQty'),
  bedQty: params.number('bedQty'),
  washingPrice: params.number('washingPrice'),
  staffTel: params.text('staffTel'),
})

const inAMonth = () => {
  // `Date` carries days that the next month lacks into the month after: 15 March gives 15 April,
  // but 31 January gives 3 March in a year that isn't a leap year.
  const today = new Date()
  return format(new Date(today.getFullYear(), today.getMonth() + 1, today.getDate()))
}

/**
 * Searches everybody's valid prospects, not just the user's own. When both names are sent, both
 * must match the same prospect; a name that isn't sent doesn't narrow the search.
 */
const filedAlready = ({ params, world }: Request) =>
  world.prospects.find(
    ({ state, cusComName, legalName }) =>
      state === 1 &&
      (!params.has('cusComName') || cusComName === params.text('cusComName')) &&
      (!params.has('legalName') || legalName === params.text('legalName')),
  )

export const comBookCustomer: Calls = {
  '/company/comBookCustomer/loadComBookCustomerList': (request) =>
    listOf(
      request,
      ({ createUser }) => request.staff.superStaff === 1 || createUser === request.staff.staffId,
    ),

  '/company/comBookCustomer/loadMyComBookCustomerList': (request) =>
    listOf(request, ({ createUser }) => createUser === request.staff.staffId),

  '/company/comBookCustomer/loadWashingComBookCustomerList': (request) =>
    listOf(request, ({ comId }) => comId !== 0 && comId === request.staff.comId),

  '/company/comBookCustomer/loadComBookCustomer': (request) =>
    change(request, request.params.text('id'), (prospect) => ok(told(request.world, prospect))),

  '/company/comBookCustomer/loadComBookCustomerByName': (request) => ok(filedAlready(request)),

  '/company/comBookCustomer/saveComBookCustomer': save((request) => {
    const { params, staff, world } = request
    // Has to come before `add`, or the new prospect would be found as its own duplicate.
    if (filedAlready(request)) return refuse('该客户已经被报备过，不能重复报备！')
    const times = { createTime: now(), expiredTime: inAMonth() }
    const { id } = world.prospects.add(
      newProspect({ ...readForm(params), ...times, createUser: staff.staffId }),
    )
    return ok(id)
  }),

  '/company/comBookCustomer/updateComBookCustomer': save((request) =>
    change(request, request.params.text('id'), (prospect) => {
      const { params } = request
      Object.assign(prospect, readForm(params), { comId: params.number('comId') })
      return ok()
    }),
  ),

  '/company/comBookCustomer/updateState': save((request) =>
    change(request, request.params.list('id')[0], (prospect) => {
      // Marks it as deleted instead of removing it. Lists, `change` and `filedAlready` look for
      // state 1, so the same hotel can be filed again afterwards.
      prospect.state = 3
      return ok()
    }),
  ),

  '/company/comBookCustomer/updateBookCustomerState': save((request) =>
    change(request, request.params.list('id')[0], (prospect) => {
      const bookState = request.params.number('state')
      // State 2 can only be reached from below 2, any other state from below 3. So 1 to 2 and 2 to
      // 3 pass, 2 to 2 is refused, and a prospect at 3 stays there.
      const isOpen = prospect.bookState < (bookState === 2 ? 2 : 3)
      if (!isOpen) return refuse('客户的状态已经改变，请刷新后重试！')
      prospect.bookState = bookState
      return ok()
    }),
  ),

  '/company/comBookCustomer/saveAssignStaff': save((request) =>
    change(request, request.params.text('id'), (prospect) => {
      const { params, staff, world } = request
      // The person must belong to the user's own company, and the check below asks the same of the
      // prospect. A company therefore has to be assigned before a member of staff can be.
      const member = world.members.find(
        (each) => each.staffId === params.number('staffId') && each.comId === staff.comId,
      )
      if (prospect.comId !== staff.comId || !member) return refuse('只能指派本公司的客户和员工！')
      // `refState` is 0 until somebody is assigned, so this succeeds once per prospect.
      if (prospect.refState) return refuse('该客户已经有业务员！')
      const refStaffName = world.people.get(member.staffId)!.nickname
      Object.assign(prospect, { refState: 1, refStaffName })
      return ok()
    }),
  ),

  '/company/comBookCustomer/saveAssignCompany': save((request) =>
    change(request, request.params.text('id'), (prospect) => {
      const company = request.world.companies.get(request.params.text('comId'))
      // An unknown company has no `comType` and is refused here too, so `company` is present from
      // here on.
      if (request.staff.superStaff !== 1 || company?.comType !== '01') {
        return refuse('只有平台管理员可以指定洗涤公司！')
      }
      // A `comId` of 0 means that no company has it yet. Once set, `isKnownTo` also admits that
      // company's staff, who can then assign one of their own.
      if (prospect.comId) return refuse('该客户已经有洗涤公司！')
      const { comId, comName } = company
      Object.assign(prospect, { comId, comName })
      return ok()
    }),
  ),
}
