// Signing in, by mobile number and password or, in the installed app, with the WeChat account.

import { tellFault } from '#blocks/form'
import { digest } from '#business/account'
import { appRuntime, type SignInService } from '#host'
import { alert } from '#kit'
import {
  type Answer,
  byId,
  getLoginInfo,
  initWindowReady,
  isOk,
  isWeiXin,
  leaveSignIn,
  makeUrl,
  save,
  saveLoginInfoToLocal,
  t,
  toJSON,
  Unsaved,
  UrlParam,
  wechatSignInUrl,
} from '#runtime'
import { checkNewVersion } from '#runtime/files'
import { appId } from '#settings'
import '../welcome.css'

/** The older address has one language, leads WeChat users to register through WeChat, and insists on updates. */
const older = location.pathname.includes('login-bak')

let weixin: SignInService | undefined

// In the app the back key closes the window, and with it the form that waits behind this page for its owner.
if (appRuntime() && UrlParam.hasParam('missed')) new Unsaved(() => true)

initWindowReady({ language: older ? 'zh' : undefined, plusReady })

async function plusReady(): Promise<void> {
  if (older) document.title = '会员中心'
  byId('formData').onsubmit = signInByPassword
  byId('btnWeixin').onclick = signInByWeixin
  if (older && isWeiXin()) {
    const link = byId('btnReg')
    const id = getLoginInfo().appId || appId
    link.setAttribute('url', wechatSignInUrl(id, makeUrl('/html/member/reg.html'), '123'))
  }
  const app = appRuntime()
  if (!app) return
  if (older) {
    byId('version').textContent = (await app.properties()).version
    byId('versionRow').hidden = false
  }
  checkNewVersion({ required: older })
  try {
    weixin = (await app.signIn.services()).find(({ id }) => id === 'weixin')
  } catch (error) {
    alert(t('login.msgServicesErr', '获取登录授权服务列表失败：') + JSON.stringify(error))
  }
}

function signInByPassword(): void {
  const { loginName, pwd } = toJSON<{ loginName: string; pwd: string }>('#formData')
  const isIncomplete = tellFault({
    loginName: !loginName && t('login.msgMobileErr'),
    pwd: !pwd && t('login.msgPwdErr'),
  })
  if (isIncomplete) return
  const data = { loginName, pwd: digest(pwd) }
  signIn('/ajax/checkLogin', data, (message) => tellFault({ pwd: message }))
}

async function signInByWeixin(): Promise<void> {
  if (!weixin) return alert(t('login.msgNoWeixin', '当前环境不支持微信登录'))
  try {
    await weixin.authorize({ scope: 'snsapi_userinfo', state: 'authorize test' })
    if (!weixin.authorized) await weixin.login()
  } catch {
    return // the user has left WeChat's own question
  }
  const unionid = weixin.userInfo?.unionid
  if (unionid) signIn('/ajax/checkLoginByWeiXin', { unionid })
}

/** Neither these parameters nor the address they make may be shown or logged: they are as good as the password. */
async function signIn(
  path: string,
  data: Record<string, string>,
  tellRefusal?: (message: string) => unknown,
): Promise<void> {
  const answer = await save({
    url: path,
    type: 'get',
    data,
    button: ['#btnLogin', '#btnWeixin'],
    progress: t('login.txtSigningIn'),
    tellRefusal,
    questions: {},
    stores: 'nothing',
    signIn: true,
    keepLocked: true,
    // Before the request ends, which may renew the token of the record.
    success: (answer: Answer) => isOk(answer) && saveLoginInfoToLocal(answer),
  })
  if (answer) leaveSignIn()
}
