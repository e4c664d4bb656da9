import type { ContractInfo } from '#business/contracts'
import type { FacOrderInfo } from '#business/supplyOrders'

/** The contract with what it is about. */
export interface ShownContract extends ContractInfo {
  facOrder?: FacOrderInfo
  /** Lines of the delivery note that is signed for; some supply orders carry such lines, too. */
  delivered?: {
    productName: string
    spec: string
    color: string
    price: number
    /** Pieces that were read; `realQty` tells how many were sent. */
    qty: number
    realQty: number
  }[]
}
