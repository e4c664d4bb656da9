// /company/contractInfo/…: the contracts that somebody sees, counted, exported and deleted.
import type { Contract } from '../world/notes'
import { newestFirst } from '../world/table'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { tellContract } from './contracts'
import { spreadsheet } from './download'

/** Kinds of orders that contracts are about, by what the platform asks for: purchases, and rentals with their renewals. */
const orderTypes = [
  [1, 5],
  [6, 7],
]

/** Those that match what the request asks for, the newest first. */
function asked({ params, world }: Request, isSeen: (contract: Contract) => boolean): Contract[] {
  // Both are days as text. An empty one leaves that end of the period open, by the `!from` and
  // `!until` tests below.
  const [from, until] = [params.text('startDate'), params.text('endDate')]
  // The number is a position in `orderTypes`: 0 means source types 1 and 5, 1 means 6 and 7. A
  // number beyond the table gives undefined, which narrows nothing, just as when the field is not
  // sent.
  const orderType = params.has('contractOrderType')
    ? orderTypes[params.number('contractOrderType')]
    : undefined
  // A field that the request leaves out lets every contract pass; one that it sends must be equal.
  const has = (
    name: 'cusComId' | 'contractState' | 'sourceType' | 'createUser',
    contract: Contract,
  ) => !params.has(name) || params.number(name) === contract[name]
  // Each string contains the empty string, so a name left empty needs no test of its own.
  const names = (name: 'title' | 'comName' | 'cusComName', contract: Contract) =>
    contract[name].includes(params.text(name))
  // Times are compared as text. The end of the period looks at the first ten characters only, the
  // day, so a contract of 18:00 on the last day still counts; the full text would sort after the
  // bare day and drop out. A contract without `rmNotifyTime` fails any start date but passes an
  // end date.
  return newestFirst(
    world.contracts
      .where((contract) => contract.state === 1 && isSeen(contract))
      .filter(
        (each) =>
          has('cusComId', each) &&
          has('contractState', each) &&
          has('sourceType', each) &&
          has('createUser', each) &&
          (!orderType || orderType.includes(each.sourceType)) &&
          names('title', each) &&
          names('comName', each) &&
          names('cusComName', each) &&
          (!from || (each.rmNotifyTime ?? '') >= from) &&
          (!until || (each.rmNotifyTime ?? '').slice(0, 10) <= until),
      ),
  )
}

/**
 * Curried, so that it gives the `isSeen` test for `asked`. A company sees the contracts on which
 * it stands on either side.
 */
const ofCompany =
  ({ staff }: Request) =>
  (contract: Contract) =>
    [contract.comId, contract.cusComId].includes(staff.comId)

/**
 * Indexed by `contractState`, so the order matters: 0 is a draft, 1 waits to be signed, 2 is being
 * signed, 3 is complete and 4 waits for a check.
 */
const stateNames = ['草稿', '待签署', '签署中', '已完成', '待审核']

const rows = (request: Request, isSeen: (contract: Contract) => boolean) => {
  // All matches are told first and cut into pages afterwards, so that the page can be taken from
  // the whole result.
  const told = asked(request, isSeen).map((contract) => {
    // Companies go by their names here.
    const { comId, cusComId, ...row } = tellContract(request, contract)
    return { ...row, contractStateName: stateNames[contract.contractState] }
  })
  return page(told, request.params)
}

function counts(request: Request) {
  // Apart from the customer, the filters of the list don't touch these counts. A `cusComId` of 0
  // counts the contracts with all customers.
  const cusComId = request.params.number('cusComId')
  const count = (state: number) =>
    request.world.contracts
      .where((each) => each.state === 1 && each.contractState === state)
      .filter((each) => !cusComId || each.cusComId === cusComId)
      .filter(ofCompany(request)).length
  return { uncheckCount: count(4), unSignCount: count(1), signingCount: count(2) }
}

/**
 * Takes all the contracts it is given, without pages. The first row holds the headings, so the
 * cells of the other rows must keep the same order.
 */
const exported = (contracts: Contract[]) =>
  spreadsheet('合同', [
    ['合同名称', '甲方', '乙方', '签署时间'],
    ...contracts.map((each) => [
      each.title,
      each.comName,
      each.cusComName,
      each.rmNotifyTime ?? '',
    ]),
  ])

export const contractLists: Calls = {
  /** How many there are is told with the first of them. */
  '/company/contractInfo/ajax/loadContractInfoList': (request) =>
    ok(
      rows(request, ofCompany(request)),
      request.params.number('page') > 1 ? {} : { extra: counts(request) },
    ),

  '/company/contractInfo/ajax/loadCustomerContractInfoList': (request) =>
    ok(rows(request, ofCompany(request))),

  '/company/contractInfo/ajax/loadFacContractInfoList': (request) =>
    ok(rows(request, ofCompany(request))),

  '/company/contractInfo/ajax/loadContractInfoListForSys': (request) =>
    request.staff.superStaff ? ok(rows(request, () => true)) : refuse('没有权限！'),

  '/company/contractInfo/ajax/loadContractCount': (request) => ok(counts(request)),

  '/company/contractInfo/ajax/updateState': save((request) => {
    const { params, staff, world } = request
    // Ids come as a list, but just the first is acted on.
    const contract = world.contracts.get(params.list('id')[0])
    // The company that issued the contract may delete it, its customer may not. An administrator
    // of the platform must also send `forSys`, so that their rights don't apply by accident in
    // their own company's list.
    const isOwn = contract?.comId === staff.comId || (staff.superStaff && params.has('forSys'))
    // State 1 marks a contract that is still there. The test covers an unknown id and one deleted
    // before, too.
    if (contract?.state !== 1 || !isOwn) return refuse('合同不存在！')
    if (contract.contractState === 3) return refuse('合同已签署，不能删除！')
    // The record stays in the table, but `asked` and `counts` read state 1 alone, so it vanishes
    // from lists, counts and exports.
    contract.state = 3
    return ok()
  }),

  '/company/contractInfo/exportContractFile': (request) =>
    exported(asked(request, ofCompany(request))),

  '/company/contractInfo/exportContractFileSys': (request) =>
    request.staff.superStaff ? exported(asked(request, () => true)) : refuse('没有权限！'),
}
