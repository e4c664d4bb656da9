// For WeChat users whose client is stuck: forgets everything on the device and signs them in anew.
import {
  byId,
  getLocalPathPrefix,
  initWindowReady,
  removeLoginInfo,
  t,
  wechatSignInUrl,
} from '#runtime'
import { appId } from '#settings'

initWindowReady({ plusReady })

function plusReady(): void {
  byId('btnClear').onclick = clear
  clear()
}

function clear(): void {
  removeLoginInfo()
  byId('info').textContent = t('clearCache.txtEntering')
  const back = `${getLocalPathPrefix()}/html/index.html`
  location.assign(wechatSignInUrl(appId, back, '/html/member/ucenter.html'))
}
