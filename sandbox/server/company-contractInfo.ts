// /company/contractInfo/…: what a company has agreed on with a customer, and receipts that the customer signs.
import { termsOf } from '../world/people'
import { revoke, washingContract } from '../world/signing'
import { type Calls, ok, refuse, save } from './call'
import { orderOf, ownContract, tellContract } from './contracts'

export const contractInfo: Calls = {
  '/company/contractInfo/loadCusWashingContract': ({ params, staff, world }) => {
    const contract = washingContract(world, staff.comId, params.number('cusComId'))
    return contract ? ok(contract) : refuse('该客户没有签署合同！')
  },

  '/company/contractInfo/ajax/loadContractInfo': (request) => {
    const { params, world } = request
    const contract = ownContract(request, params.text('id'))
    if (!contract) return refuse('合同不存在！')
    return ok(tellContract(request, contract), {
      extra: { cusRef: termsOf(world, contract), facOrderInfo: orderOf(world, contract) },
    })
  },

  '/company/contractInfo/revokeContract': save(({ params, staff, world }) => {
    const contract = world.contracts.get(params.text('id'))
    if (contract?.comId !== staff.comId || contract.state !== 1) return refuse('合同不存在！')
    if (!params.has('reason')) return refuse('请填写撤回原因')
    if (contract.contractState === 3) return refuse('合同已经签署完成，不能撤回！')
    revoke(world, contract)
    return ok()
  }),
}
