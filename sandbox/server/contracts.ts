// How the server tells its clients about contracts; several modules answer with them.
import type { ContractInfo } from '#business/contracts'
import type { FacOrderInfo } from '#business/supplyOrders'
import type { World } from '../world'
import type { Contract } from '../world/notes'
import type { Request } from './call'

export const isSigning = '合同正在签署或已经签署完成！'

export function tellContract({ origin }: Request, contract: Contract): ContractInfo {
  const { signed, contractType, ...told } = contract
  const signerList = told.signerList.map((signer) =>
    signer.signUrl ? { ...signer, signUrl: `${origin}${signer.signUrl}` } : signer,
  )
  // Only what is on paper says so.
  return { ...told, signerList, ...(!contractType && { contractType }) }
}

/** In view. Which company a party is, is told where it depends on that who can go on. */
export function showContract(request: Request, contract: Contract): Partial<ContractInfo> {
  const { comId, cusComId, ...told } = tellContract(request, contract)
  const isReceipt = [4, 5].includes(told.sourceType)
  return {
    ...told,
    ...(isReceipt && { comId }),
    ...(told.sourceType !== 1 && { cusComId }),
  }
}

/** Only its parties have to do with a contract. */
export function ownContract({ world, staff }: Request, id: string): Contract | undefined {
  const contract = world.contracts.get(id)
  if (contract?.state !== 1) return undefined
  const isParty = [contract.comId, contract.cusComId].includes(staff.comId)
  return isParty ? contract : undefined
}

/** The administrators of the platform can read all of them. */
export const readableContract = (request: Request, id: string): Contract | undefined =>
  request.staff.superStaff ? request.world.contracts.get(id) : ownContract(request, id)

/** The supply order that a contract is about; a renewal is about that of the contract before it. */
export function orderOf(
  world: World,
  { sourceType, sourceRefId }: Pick<Contract, 'sourceType' | 'sourceRefId'>,
): FacOrderInfo | undefined {
  const old = sourceType === 6 && world.contracts.get(sourceRefId)
  if (old) return orderOf(world, old)
  return [1, 5, 7].includes(sourceType) ? world.supplyOrders.get(sourceRefId) : undefined
}
