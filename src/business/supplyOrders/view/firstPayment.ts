// The first payment, which whoever has just signed is led to.
import { isUnpaid } from '#business/payments'
import { type FacOrderPayPlan, takesMoney } from '#business/supplyOrders'
import { payInstalment } from '#business/supplyOrders/repay'
import { changeAddress, isOwnCompany, ownScreen, UrlParam } from '#runtime'
import { isGuest, signInToPay } from './guest'
import type { Reload, ShownOrder } from './shownOrder'

/** Whoever the link was sent to can pay, unless the money is for them. */
export const isAskedToPay = ({ comId }: ShownOrder): boolean => !isOwnCompany(comId)

/** As long as nothing of it has come. */
export function firstToPay(order: ShownOrder): FacOrderPayPlan | undefined {
  const first = order.facOrderPayPlanList?.[0]
  const isAsked = first && isUnpaid(first) && takesMoney(first, order) && isAskedToPay(order)
  return isAsked ? first : undefined
}

/** False when there is nothing to pay. */
export function payFirst(order: ShownOrder, button: HTMLElement, reload: Reload): boolean {
  const first = firstToPay(order)
  if (!first) return false
  const [screen] = ownScreen(location.href).split('?')
  const signIn = () => signInToPay(`${screen}?id=${order.id}&pay=1`)
  if (isGuest()) signIn()
  else payInstalment(first, { button, reload, signIn })
  return true
}

/** The address asks for it: of those who have just signed, and of those who have signed in in order to pay. */
export function payOnArrival(order: ShownOrder, reload: Reload): void {
  if (UrlParam.param('pay') !== '1') return
  // Whoever comes back here has given the payment up, and isn't to be asked for it again.
  changeAddress(`?id=${order.id}`)
  payFirst(order, document.createElement('button'), reload)
}
