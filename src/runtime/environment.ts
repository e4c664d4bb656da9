// Where the client runs. Each test is asked anew, since a page can learn of its surroundings late.
import { appRuntime, nativeBridge } from '#host'
import { builtForReader } from '#settings'

const agentHas = (pattern: RegExp) => pattern.test(navigator.userAgent)

export const isWeiXin = (): boolean => agentHas(/micromessenger/i)

/** Also in WeChat on Android. Where the installed app and what it can do is meant, its `appRuntime` tells. */
export const isApp = (): boolean => agentHas(/wv|webview/i) || Boolean(nativeBridge())

export const isWeb = (): boolean =>
  isWeiXin() || agentHas(/windows|mobile/i) || Boolean(nativeBridge())

/** No screen calls this today. */
export const isPC = (): boolean => !agentHas(/.(Android|iPhone|SymbianOS|Windows Phone|iPad|iPod)/)

/** The kind of chip reader that this device works with. */
export const chipDeviceType: string = appRuntime()?.chipDeviceType || builtForReader
