// /company/contractInfo/…: a company's account at the platform for signing contracts.
import { type Calls, ok, type Request, refuse, save } from './call'

/** An administrator of the platform can act for any company. */
const companyFor = ({ params, staff }: Request) =>
  (staff.superStaff && params.number('comId')) || staff.comId

/**
 * Puts the company and the step into the path, so company 7 gets a page that ends in `/7/verify`.
 * The steps in use are `verify` and `authorise`.
 */
const accountPage = (origin: string, comId: number, step: string) =>
  `${origin}/sandbox/signing/account/${comId}/${step}`

export const contractAccounts: Calls = {
  '/company/contractInfo/getContractRegUser': ({ staff, world }) => {
    // Accounts are kept by the company's id, so a company has one at most.
    const account = world.contractRegUsers.get(staff.comId)
    return account ? ok(account) : refuse('还没有合同账号！')
  },

  '/company/contractInfo/createContractAccount': save((request) => {
    const { origin, params, world } = request
    if (!params.has('creditName') || !params.has('mobile')) return refuse('请填写企业信息！')
    const comId = companyFor(request)
    // An account that is there already is left alone. Writing it again would set an `authStatus`
    // of '2' back to '1' and lose the verification. Either way the caller gets the page for
    // verifying.
    if (!world.contractRegUsers.get(comId)) {
      world.contractRegUsers.put({ comId, authStatus: '1', silentSignAuth: '' })
    }
    return ok(accountPage(origin, comId, 'verify'))
  }),

  '/company/contractInfo/getAuthUrl': ({ origin, staff, world }) =>
    world.contractRegUsers.get(staff.comId)
      ? ok(accountPage(origin, staff.comId, 'verify'))
      : refuse('请先创建合同账号！'),

  '/company/contractInfo/getSilentSignUrl': (request) => {
    // Silent signing comes after verification: a new account starts with '1' and is refused until
    // its `authStatus` is '2'. A company without any account fails the same test.
    const { origin, world } = request
    const comId = companyFor(request)
    return world.contractRegUsers.get(comId)?.authStatus === '2'
      ? ok(accountPage(origin, comId, 'authorise'))
      : refuse('请先进行实名认证！')
  },

  /** The sandbox's platform tells at once how its contracts stand, so there is nothing to fetch. */
  '/company/contractInfo/v2/reQueryContractState': ({ params, staff, world }) => {
    if (!staff.superStaff) return refuse('没有权限！')
    // Finds the first id without a contract, so that the refusal can name it. Spaces around an id
    // are dropped for the lookup.
    const unknown = params.split('contractId').find((id) => !world.contracts.get(id.trim()))
    if (!params.has('contractId')) return refuse('请填写合同编号！')
    return unknown ? refuse(`合同${unknown}不存在！`) : ok()
  },
}
