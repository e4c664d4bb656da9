// Signers come from outside, and nobody needs to know them to show them their order. For more they have to be known.
import { alert } from '#kit'
import { getLoginInfo, isWeiXin, startScreen, t, wechatSignInUrl } from '#runtime'
import { appId } from '#settings'

export const isGuest = (): boolean => !getLoginInfo().staffId

/** WeChat tells who they are, and leads on to the payment. Nowhere else could they pay. */
export function signInToPay(payment: string): void {
  if (isWeiXin()) location.assign(wechatSignInUrl(appId, startScreen(), payment))
  else alert(t('pay.notSupported'))
}
