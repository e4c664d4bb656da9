// Signers come from outside, and nobody needs to know them to show them their order. For more they have to be known: WeChat
// tells who they are, and leads back.
import { alert } from '#kit'
import { getLoginInfo, isWeiXin, startScreen, wechatSignInUrl } from '#runtime'
import { appId } from '#settings'

export const isGuest = (): boolean => !getLoginInfo().staffId

/** `next`: the client's own screen that comes after the sign-in. `elsewhere` is said where WeChat can't be asked. */
export function signInFirst(next: string, elsewhere: string): void {
  if (isWeiXin()) location.assign(wechatSignInUrl(appId, startScreen(), next))
  else alert(elsewhere)
}
