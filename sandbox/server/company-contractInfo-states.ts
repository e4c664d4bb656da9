// /company/contractInfo/…: a contract is sent for signing, reviewed, and taken back.
import { approve, revoke, toPlatform } from '../world/signing'
import { type Calls, ok, refuse, save } from './call'
import { ownContract } from './contracts'

const missing = '合同不存在！'

export const contractStates: Calls = {
  '/company/contractInfo/ajax/sendDoc': save((request) => {
    const contract = ownContract(request, request.params.text('contractId'))
    if (!contract) return refuse(missing)
    // A contract in state 1 may be sent again; from 2 on it is refused.
    if (contract.contractState > 1) return refuse('合同正在签署或已经签署完成！')
    // Without a second argument, as no new signer is given here, unlike in the calls that save
    // one.
    toPlatform(contract)
    return ok()
  }),

  /** The sandbox's platform tells at once who has signed. */
  '/company/contractInfo/notifyService': ({ params, world }) => {
    const id = params.text('contractId')
    // The id in this call is the platform's, `rmTransactionId`, and not the contract's own.
    // Looking it up with `get` would miss it.
    return world.contracts.find((each) => each.rmTransactionId === id) ? ok() : refuse(missing)
  },

  '/company/contractInfo/ajax/saveCheckRentElecContractInfo': save((request) => {
    const contract = ownContract(request, request.params.text('contractId'))
    // `ownContract` alone isn't enough: approving is up to the company that issued the contract.
    if (contract?.comId !== request.staff.comId) return refuse(missing)
    // Approving starts from state 4 only, so a second approval of the same contract is refused
    // unless it has come back to that state.
    if (contract.contractState !== 4) return refuse('合同不在待审核状态！')
    approve(request.world, contract)
    return ok()
  }),

  '/company/contractInfo/revokeContract': save((request) => {
    const { params, staff, world } = request
    const contract = ownContract(request, params.text('id'))
    // A company of type '01' may take back any contract that `ownContract` gives it, others just
    // those that they issued themselves.
    const isLaundry = world.companies.get(staff.comId)?.comType === '01'
    if (!contract || !(isLaundry || contract.comId === staff.comId)) return refuse(missing)
    if (!params.has('reason')) return refuse('请填写撤回原因')
    // State 3 is final. Drafts and contracts in signing or waiting for a check can be taken back.
    if (contract.contractState === 3) return refuse('合同已经签署完成，不能撤回！')
    revoke(world, contract)
    return ok()
  }),
}
