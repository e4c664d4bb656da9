// /company/contractInfo/…: contracts on paper, which are complete when they are written down.
import type { ContractInfo } from '#business/contracts'
import { beginRental, newContract } from '../world/signing'
import { type Calls, ok, type Request, refuse, save } from './call'
import { isSigning, ownContract, tellContract } from './contracts'

/** The customer stands on the record that the contract is about, if not in the request. */
function customerOf({ params, world }: Request, sourceType: number): number {
  const id = params.text('sourceRefId')
  // What `sourceRefId` refers to depends on the type: a delivery note for 4, a supply order for 7.
  // Any other type finds no table here, and the customer comes from the request. If a record is
  // found, its customer wins over the one sent.
  const source = { 4: world.notes, 7: world.supplyOrders }[sourceType]?.get(id)
  return source?.cusComId ?? params.number('cusComId')
}

export const paperContracts: Calls = {
  '/company/contractInfo/ajax/saveContractInfo': save((request) => {
    const { params, staff, world } = request
    if (!params.has('title') || !params.has('rmNotifyTime')) return refuse('请填写合同信息！')
    const sourceType = params.number('sourceType') as ContractInfo['sourceType']
    const cusComId = customerOf(request, sourceType)
    // Must come before `newContract`, so that a refused request leaves no contract behind.
    if (!world.companies.get(cusComId)) return refuse('请选择客户！')
    // The order of the pair counts: first the company that issues the contract, then its customer.
    // A `contractType` of 0 marks it as paper, which updateContractInfo below relies on.
    const contract = newContract(world, [staff.comId, cusComId], {
      title: params.text('title'),
      contractType: 0,
      sourceType,
      sourceRefId: params.number('sourceRefId'),
      refOrderNo: params.text('refOrderNo'),
      startDate: params.text('startDate'),
      endDate: params.text('endDate'),
      rmNotifyTime: params.text('rmNotifyTime'),
      summary: params.text('summary'),
      images: params.text('images'),
      createUser: staff.staffId,
    })
    // The time of signing was required above, and it is handed on here together with the new
    // contract.
    beginRental(world, contract, contract.rmNotifyTime)
    return ok(tellContract(request, contract))
  }),

  '/company/contractInfo/ajax/updateContractInfo': save((request) => {
    const { params, staff } = request
    const contract = ownContract(request, params.text('id'))
    // Also catches a contract that wasn't found, as undefined is not equal to the user's company.
    // The customer of a contract can't change it.
    if (contract?.comId !== staff.comId) return refuse('合同不存在！')
    // A paper contract has type 0 and skips this, so it can be changed even when complete. Of the
    // others, those in state 0 or 1 can still be changed.
    if (contract.contractType && contract.contractState > 1) return refuse(isSigning)
    // All three fields are written at each call, so a request must also send those that are to
    // stay as they are.
    for (const name of ['title', 'summary', 'images'] as const) contract[name] = params.text(name)
    return ok(tellContract(request, contract))
  }),
}
