// The first payment, which whoever has just signed is led to.
import { takesMoney } from '#business/supplyOrders'
import { payInstalment } from '#business/supplyOrders/repay'
import { changeAddress, isCode, ownScreen, t, UrlParam } from '#runtime'
import { isGuest, signInFirst } from './guest'
import type { Reload, ShownOrder } from './shownOrder'

/** Leads back to the payment. */
function signInToPay({ id }: ShownOrder): void {
  const [screen] = ownScreen(location.href).split('?')
  signInFirst(`${screen}?id=${id}&pay=1`, t('pay.notSupported'))
}

/** Only what nothing has been paid of yet; false when there is nothing to pay. */
export function payFirst(order: ShownOrder, button: HTMLElement, reload: Reload): boolean {
  const first = order.facOrderPayPlanList?.[0]
  if (!first || !isCode(first.payState, 0) || !takesMoney(first, order)) return false
  const signIn = () => signInToPay(order)
  if (isGuest()) signIn()
  else payInstalment(first, { button, afterRefusal: reload, signIn })
  return true
}

/** The address asks for it with `pay=1`. */
export function payOnArrival(order: ShownOrder, reload: Reload): void {
  if (UrlParam.param('pay') !== '1') return
  // Whoever comes back here has given the payment up, and isn't to be asked for it again.
  changeAddress(`?id=${order.id}`)
  payFirst(order, document.createElement('button'), reload)
}
