import { type Field, type RecordAction, RecordView } from '#blocks/recordScreen'
import type { CusRef } from '#business/companies'
import type { ContractInfo } from '#business/contracts'
import { underWayWatch } from '#business/payments'
import { type FacOrderInfo, isVoid, openAmong } from '#business/supplyOrders'
import { html } from '#kit'
import { type Answer, endLogin, isCode, isForGuests, loadInPlace, t } from '#runtime'
import { isGuest } from './guest'

/** The order with what it is settled by. */
export interface ShownOrder extends FacOrderInfo {
  /** Absent while nobody has drawn one up. */
  contract?: ContractInfo
  /** What the buyer and the seller have agreed on. */
  terms?: CusRef
}

export const isRental = ({ orderType }: Pick<ShownOrder, 'orderType'>): boolean =>
  isCode(orderType, 1)

export const isIn = ({ orderState }: ShownOrder, ...states: number[]): boolean =>
  states.some((state) => isCode(orderState, state))

export const isSigned = ({ contract }: ShownOrder): boolean => isCode(contract?.contractState, 3)

/** Shows the order as it is by then. */
export type Reload = () => unknown

interface SupplyOrderView {
  fields: Field<ShownOrder>[]
  actions?: RecordAction<ShownOrder>[]
  below?: (order: ShownOrder) => unknown
  /** Runs once, when the order stands there. */
  opened?: (order: ShownOrder) => unknown
}

const voidNotice: Field<ShownOrder> = {
  label: '',
  look: 'card',
  read: (_, order) =>
    isVoid(order) &&
    html`<section class="card"><h3 class="bad">${t('showFacOrder.txtVoid')}</h3></section>`,
}

/** `parts` gets what shows the order anew. */
export function supplyOrderView(parts: (reload: Reload) => SupplyOrderView): void {
  // The server shows an order to signers without a login, and they have screens of their own.
  if (isGuest() && !isForGuests(location.pathname)) return endLogin(401, false)
  const { fields, actions = [], ...others } = parts(() => view.loadOrLeave())
  const watch = underWayWatch(() => view.load())
  const view: RecordView<ShownOrder> = new RecordView<ShownOrder>({
    load: '/fac/facOrderInfo/loadFacOrderInfo',
    take: ({ data, extra }: Answer) => ({
      ...data,
      contract: extra?.contractInfo,
      terms: extra?.cusRef,
    }),
    fields: [voidNotice, ...fields],
    // What would move a void order on is gone; what leads elsewhere stays.
    actions: actions.map((action) => ({
      ...action,
      when: (values, order) =>
        !(action.isMain && isVoid(order)) && (action.when?.(values, order) ?? true),
    })),
    shown: ({ facOrderPayPlanList }) => watch(openAmong(facOrderPayPlanList)),
    ...others,
  })
}

/** Links name an order by its number alone: the view of rentals takes the place of this one when it is one. */
export const purchaseView = (parts: (reload: Reload) => Omit<SupplyOrderView, 'opened'>): void =>
  supplyOrderView((reload) => ({
    ...parts(reload),
    opened(order) {
      if (!isRental(order)) return
      document.documentElement.hidden = true
      loadInPlace(`/html/fac/order/showRentOrderInfo.html?id=${order.id}`, true)
    },
  }))
