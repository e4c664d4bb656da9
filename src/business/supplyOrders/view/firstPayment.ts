// The first payment, which whoever has just signed is led to.
import { type FacOrderPayPlan, FacPayState, takesMoney } from '#business/supplyOrders'
import { payInstalment } from '#business/supplyOrders/repay'
import { changeAddress, isCode, isOwnCompany, ownScreen, UrlParam } from '#runtime'
import { isGuest, signInToPay } from './guest'
import type { Reload, ShownOrder } from './shownOrder'

/** The buyer; of a guest nobody knows who it is. */
export const isAskedToPay = ({ cusComId }: ShownOrder): boolean =>
  isGuest() || isOwnCompany(cusComId)

/** As long as something is left of it. */
export function firstToPay(order: ShownOrder): FacOrderPayPlan | undefined {
  const first = order.facOrderPayPlanList?.[0]
  return first && takesMoney(first, order) && isAskedToPay(order) ? first : undefined
}

/** False when there is nothing to pay. */
export function payFirst(order: ShownOrder, button: HTMLElement, reload: Reload): boolean {
  const first = firstToPay(order)
  if (!first) return false
  const [screen] = ownScreen(location.href).split('?')
  const signIn = () => signInToPay(`${screen}?id=${order.id}&pay=rest`)
  if (isGuest()) signIn()
  else payInstalment(first, { button, afterRefusal: reload, signIn })
  return true
}

/**
 * The address asks for it: with `pay=1` for those who have just signed, of whom nothing has come yet, and with `pay=rest`
 * for those who have asked for it themselves, before they signed in.
 */
export function payOnArrival(order: ShownOrder, reload: Reload): void {
  const asked = UrlParam.param('pay')
  if (asked !== '1' && asked !== 'rest') return
  // Whoever comes back here has given the payment up, and isn't to be asked for it again.
  changeAddress(`?id=${order.id}`)
  if (asked === 'rest' || isCode(firstToPay(order)?.payState, FacPayState.Unpaid))
    payFirst(order, document.createElement('button'), reload)
}
