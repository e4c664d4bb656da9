import type { ContractInfo } from '#business/contracts'
import type { FacOrderInfo } from '#business/supplyOrders'
import { getComId, isCode } from '#runtime'

/** The contract with what it is about. */
export interface ShownContract extends ContractInfo {
  facOrder?: FacOrderInfo
  /** Lines of the delivery note that is signed for; some supply orders carry such lines, too. */
  delivered?: { productName: string; spec: string; color: string; price: number; qty: number }[]
}

/** Whether it is the company that the user works in. */
export const isOwn = (comId: unknown): boolean => isCode(comId, Number(getComId()))
