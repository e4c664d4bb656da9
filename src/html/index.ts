// The way into the client: signs WeChat users in, completes the login record and leads on to the wanted screen.
import { alert } from '#kit'
import {
  ajax,
  backToEndedPage,
  completeLoginInfo,
  getLoginInfo,
  homeScreen,
  initWindowReady,
  isOk,
  isWeiXin,
  type LoginInfo,
  loadInPlace,
  makeUrl,
  ownScreen,
  startScreen,
  t,
  UrlParam,
  wechatSignInUrl,
} from '#runtime'
import { appId } from '#settings'
import './welcome.css'

const ROUNDS = 5

const version = UrlParam.param('_') ?? ''
const asked = ownScreen(UrlParam.param('state'))
/** This screen itself would lead on to itself for ever. */
const wanted = asked.startsWith('/html/index.html') ? '' : asked

initWindowReady({ plusReady })

async function plusReady(): Promise<void> {
  const record = getLoginInfo()
  if (isWeiXin() && !record.staffId) return signInByWeixin()
  if (!record.openId && !record.loginName) {
    return toLogin(t('start.msgNoLogin', '无法获取登录信息，请重新登录！'))
  }
  localStorage.removeItem('retryQty')
  await loadSelfInfo(record)
}

/** Each round counts, so that a sign-in that never succeeds comes to an end. */
function signInByWeixin(): Promise<void> | undefined {
  const round = Number(localStorage.getItem('retryQty')) || 1
  if (round >= ROUNDS) {
    return toLogin(t('start.msgWeixinFailed', '微信登录失败，请重新登录！') + round)
  }
  localStorage.setItem('retryQty', String(round + 1))
  const target = makeUrl(wanted || `/html/member/ucenter.html?_=${version}`)
  const hasReturned = UrlParam.hasParam('code') || UrlParam.hasParam('state')
  loadInPlace(hasReturned ? target : wechatSignInUrl(appId, startScreen(), target), true)
}

async function toLogin(message: string): Promise<void> {
  await alert(message)
  loadInPlace('/html/member/login.html', true)
}

async function loadSelfInfo(record: LoginInfo): Promise<void> {
  if (record.staffId) return gotoUrl(record)
  const answer = await ajax({
    url: '/company/staffInfo/ajax/loadSelfStaffInfo',
    // The home menu tells what is wrong.
    error: () => gotoUrl({}),
  })
  if (answer) gotoUrl(isOk(answer) && answer.data ? completeLoginInfo(answer.data) : record)
}

function gotoUrl(record: LoginInfo): void {
  if (!record.staffId) return loadInPlace(`/html/member/ucenter.html?_${Date.now()}`, true)
  if (backToEndedPage()) return
  let target = wanted || homeScreen(record)
  if (target.includes('/member/ucenter')) target = `${homeScreen(record)}?_=${version}`
  if (record.comType === '02' && target.includes('/workOrderInfo/addWorkOrderInfo')) {
    target = `/html/washing/customerOrderInfo/listCustomerOrderInfo.html?_=${version}`
  }
  loadInPlace(target, true)
}
