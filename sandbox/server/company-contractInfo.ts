// /company/contractInfo/…: what a company has agreed on with a customer, and receipts that the customer signs.
import { termsOf } from '../world/people'
import { washingContract } from '../world/signing'
import { type Calls, ok, refuse } from './call'
import { tellNote } from './contractOrders'
import { orderOf, readableContract, showContract } from './contracts'

export const contractInfo: Calls = {
  '/company/contractInfo/loadCusWashingContract': ({ params, staff, world }) => {
    // The user's company stands first, as the one that washes, and the requested one as its
    // customer. A customer can't ask for its own contract by this call.
    const contract = washingContract(world, staff.comId, params.number('cusComId'))
    return contract ? ok(contract) : refuse('该客户没有签署合同！')
  },

  '/company/contractInfo/ajax/loadContractInfo': (request) => {
    const { params, world } = request
    const contract = readableContract(request, params.text('id'))
    if (!contract) return refuse('合同不存在！')
    // `sourceRefId` is the id of a note for type 4 only. For other types the same number could hit
    // an unrelated note, so the type is tested first.
    const note = contract.sourceType === 4 && world.notes.get(contract.sourceRefId)
    // The terms and the order are looked up from the contract itself, not from the user's company,
    // so both sides get the same ones.
    return ok(showContract(request, contract), {
      extra: {
        cusRef: termsOf(world, contract),
        facOrderInfo: orderOf(world, contract),
        contractOrder: note ? tellNote(world, note) : undefined,
      },
    })
  },
}
