// The login has ended, as the server tells whoever asks it something, or has become another one. Where that happened is
// known here, too, so that whoever signs in again gets back there.
import { appRuntime } from '#host'
import { alert, ask } from '#kit'
import { appId } from '#settings'
import { startScreen, UrlParam, wechatSignInUrl } from './address'
import { tellNewsElsewhere } from './changes'
import { clearStorage } from './device'
import { isWeiXin } from './environment'
import {
  getLoginInfo,
  getToken,
  getWorker,
  homeScreen,
  type LoginInfo,
  pageOwner,
  saveLoginInfo,
} from './loginInfo'
import { isInDialog, keepWithPage, keptWithPage } from './pageHistory'
import { t } from './texts'
import { hasEntries } from './typedFields'
import { keepTyped, reloadPage, stepOut } from './unsaved'
import { toPageBefore } from './wayBack'
import { loadInPlace, openWindow } from './windows'

export const loginExpired = (): string => t('common.msgLoginExpired', '登录超时，重新登录')

/** Of requests under way together only the first tells the user. */
let loginEnded = false
/** Until the user has read it. */
let telling: Promise<void> | undefined
// The way back from the sign-in can show this page as it was left.
window.addEventListener('pageshow', ({ persisted }) => {
  loginEnded = false
  if (persisted) tellUndone()
})
// The user has signed in again in another window, and needn't do so here once more.
window.addEventListener('storage', () => {
  if (loginEnded && getToken()) reloadPage()
})

/** The user is being asked to sign in: nothing can be stored before. */
export const hasLoginEnded = (): boolean => loginEnded

/** Nothing else on the page says it while an alert does. */
export const whenEndIsRead = async (): Promise<void> => telling

/** Of whom WeChat's sign-in, whose address is fixed, shall lead back to this page; empty for whoever signs in. */
const ENDED_FOR = 'loginEndedFor'
/** The record of the login that has ended, without its token. */
const ENDED = 'endedLogin'

/** What the user did last on this page didn't reach the server, and nobody has said so. */
const UNDONE = 'undone'

/** WeChat signs in without a word, and leads back: whoever has just saved something would take it for done. */
export function tellUndone(): void {
  if (!keptWithPage(UNDONE)) return
  keepWithPage(UNDONE, undefined)
  alert(t('save.msgUndone'))
}

/** Saves and payments that the user has begun. */
let begun = 0

/** For what a save asks the server before it sends anything: the user takes all of it for one. */
export async function partOfSave<T>(work: Promise<T>): Promise<T> {
  keepTyped()
  begun++
  try {
    return await work
  } finally {
    begun--
  }
}

/**
 * WeChat tells the server who its user is, and the start screen leads back to this page, with all that was entered here, if
 * that is still the same person.
 */
export function signInWithWeixin(staffId: unknown = getLoginInfo().staffId): void {
  sessionStorage.setItem(ENDED_FOR, String(staffId))
  location.assign(wechatSignInUrl(appId, startScreen(), '/member/ucenter.html'))
}

/** A page that leads on before it has loaded has no place on the way back. */
function onceLoaded(go: () => void): void {
  if (document.readyState === 'complete') go()
  else window.addEventListener('load', () => setTimeout(go))
}

/** The login has ended, or lacks a right: forget it and let the user sign in again. `isSaving`: something was to change. */
export function endLogin(status: number, isSaving: boolean): void {
  if ((isSaving || begun) && isWeiXin() && status === 401) keepWithPage(UNDONE, true)
  if (loginEnded) return
  loginEnded = true
  const { staffId = '' } = pageOwner()
  if (isWeiXin() && status === 401) {
    // The start screen counts its rounds, so that a sign-in that never succeeds comes to an end.
    const rounds = localStorage.getItem('retryQty')
    clearStorage()
    if (rounds) localStorage.setItem('retryQty', rounds)
    const { token: _token, staffId: _staffId, ...rest } = getLoginInfo()
    saveLoginInfo(rest)
    onceLoaded(() => signInWithWeixin(staffId))
    return
  }
  const { token: _token, ...ended } = { ...pageOwner(), ...getLoginInfo() }
  clearStorage()
  // Loaded anew meanwhile, the page has been nobody's.
  if (ended.staffId) sessionStorage.setItem(ENDED, JSON.stringify(ended))
  const message =
    status === 401 ? loginExpired() : t('common.msgNoRight', '您没有操作权限，请重新登录！')
  // Whoever signs in again finds the screen as it was, with all that was typed; only its lists load again.
  tellNewsElsewhere()
  const missed = hasEntries() ? '&missed=1' : ''
  // A page that lets nobody in again would lead round in circles, but for the app, where its window can be closed.
  const leadsBack = status === 401 || missed || appRuntime()
  const back = leadsBack ? `?back=${staffId}${missed}` : ''
  const signIn = () => loadInPlace(`/html/member/login.html${back}`)
  // Whoever has signed out, and taps back to a page, knows it.
  if (ended.staffId || isInDialog()) telling = alert(message).then(signIn)
  else onceLoaded(signIn)
}

/** For which company this person worked when the login ended, if the sign-in has answered another one. */
export function companyLeft(): string | number | undefined {
  const { staffId, comId }: LoginInfo = JSON.parse(sessionStorage.getItem(ENDED) ?? '{}')
  const now = getLoginInfo()
  const isOther = String(staffId) === String(now.staffId) && String(comId) !== String(now.comId)
  return isOther && comId ? comId : undefined
}

/**
 * After a sign-in: to the page on which this person's login ended, with all that was entered there, or to the link that
 * was opened without any login; false without one.
 */
export function backToEndedPage(): boolean {
  const endedFor = UrlParam.param('back') ?? sessionStorage.getItem(ENDED_FOR)
  const ended = JSON.parse(sessionStorage.getItem(ENDED) ?? '{}')
  for (const key of [ENDED_FOR, ENDED]) sessionStorage.removeItem(key)
  const record = getLoginInfo()
  if (endedFor !== '' && endedFor !== String(record.staffId)) return false
  // A sign-in doesn't tell all that screens need, such as the printer. The home menu adds the rest, but isn't passed now.
  if (getWorker(ended) === getWorker(record)) saveLoginInfo({ ...ended, ...record })
  return toPageBefore()
}

/** Nothing can be sent from a page that is another's by now. What was entered stays until its owner is back. */
export async function tellOthersPage(): Promise<void> {
  const answer = await ask<'reopen' | 'home'>(t('save.msgOthersPage'), [
    { text: t('save.btnReopen'), value: 'reopen' },
    // There everybody can change back, and the way back leads here.
    { text: t('save.btnHome'), value: 'home' },
    { text: t('save.btnStay') },
  ])
  if (answer === 'reopen') location.reload()
  if (answer === 'home') stepOut(() => openWindow(homeScreen()))
}
