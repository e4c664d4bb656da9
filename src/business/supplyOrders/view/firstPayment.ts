// The first payment, which whoever has just signed is led to.
import { takesMoney } from '#business/supplyOrders'
import { payInstalment } from '#business/supplyOrders/repay'
import { alert } from '#kit'
import {
  changeAddress,
  getLoginInfo,
  isCode,
  isWeiXin,
  ownScreen,
  startScreen,
  t,
  UrlParam,
  wechatSignInUrl,
} from '#runtime'
import { appId } from '#settings'
import type { Reload, ShownOrder } from './shownOrder'

/**
 * Signers come from outside, and nobody needs to know them to show them their order. To pay they have to be known: WeChat
 * tells who they are, and leads back to their payment.
 */
function signInToPay({ id }: ShownOrder): void {
  if (!isWeiXin()) return void alert(t('pay.notSupported'))
  const [screen] = ownScreen(location.href).split('?')
  location.assign(wechatSignInUrl(appId, startScreen(), `${screen}?id=${id}&pay=1`))
}

/** Only what nothing has been paid of yet; false when there is nothing to pay. */
export function payFirst(order: ShownOrder, button: HTMLElement, reload: Reload): boolean {
  const first = order.facOrderPayPlanList?.[0]
  if (!first || !isCode(first.payState, 0) || !takesMoney(first, order)) return false
  if (getLoginInfo().staffId) payInstalment(first, { button, afterRefusal: reload })
  else signInToPay(order)
  return true
}

/** The address asks for it with `pay=1`. */
export function payOnArrival(order: ShownOrder, reload: Reload): void {
  if (UrlParam.param('pay') !== '1') return
  // Whoever comes back here has given the payment up, and isn't to be asked for it again.
  changeAddress(`?id=${order.id}`)
  payFirst(order, document.createElement('button'), reload)
}
