import { type Field, type RecordAction, RecordView } from '#blocks/recordScreen'
import type { CusRef } from '#business/companies'
import type { ContractInfo } from '#business/contracts'
import type { FacOrderInfo } from '#business/supplyOrders'
import { type Answer, getComId, getLoginInfo, isCode } from '#runtime'

/** The order with what it is settled by. */
export interface ShownOrder extends FacOrderInfo {
  /** Absent while nobody has drawn one up. */
  contract?: ContractInfo
  /** What the buyer and the seller have agreed on. */
  terms?: CusRef
}

export const isSigned = ({ contract }: ShownOrder): boolean => isCode(contract?.contractState, 3)

/** Whether it is the company that the user works in; a guest works in none. */
export const isOwn = (comId: unknown): boolean => {
  const own = getComId()
  return !!own && isCode(comId, Number(own))
}

export const isMaker = (): boolean => getLoginInfo().comType === '03'

/** Shows the order as it is by then. */
export type Reload = () => unknown

export interface SupplyOrderView {
  fields: Field<ShownOrder>[]
  actions?: RecordAction<ShownOrder>[]
  below?: (order: ShownOrder) => unknown
  /** Runs once, when the order stands there. */
  opened?: (order: ShownOrder) => unknown
}

/** `parts` gets what shows the order anew. */
export function supplyOrderView(parts: (reload: Reload) => SupplyOrderView): void {
  const view: RecordView<ShownOrder> = new RecordView<ShownOrder>({
    load: '/fac/facOrderInfo/loadFacOrderInfo',
    take: ({ data, extra }: Answer) => ({
      ...data,
      contract: extra?.contractInfo,
      terms: extra?.cusRef,
    }),
    ...parts(() => view.loadOrLeave()),
  })
}
