// Requests to the server. Every screen talks to it through `ajax`.
import { alert, hideProgress } from '#kit'
import { appId, serverUrl } from '#settings'
import { addQuery, startScreen, wechatSignInUrl } from './address'
import { isWeiXin } from './environment'
import { getLoginInfo, getToken, saveLoginInfo, updateLoginInfo } from './loginInfo'
import { t } from './texts'
import { loadInPlace } from './windows'

/** What the server answers: `state` 0 is success, other values are told by each call. */
// biome-ignore lint/suspicious/noExplicitAny: each call has its own data and side values
export interface Answer<T = any> {
  state: number | string
  message?: string
  data: T
  // biome-ignore lint/suspicious/noExplicitAny: see above
  [extra: string]: any
}

export interface AjaxOptions<T = unknown> {
  url: string
  type?: string
  data?: Record<string, unknown> | string | FormData
  dataType?: 'json' | 'text'
  headers?: Record<string, string>
  contentType?: string
  timeout?: number
  success?: (answer: Answer<T>) => void
  /** Replaces the usual handling of a failure: no repeat, no message. An ended login ends all the same. */
  error?: (request: XMLHttpRequest, status: string, error: string) => void
  /** Replaces the usual end of a request: the overlay stays, the login isn't renewed. */
  complete?: (request: XMLHttpRequest) => void
  /** A sign-in: being refused by it ends no login. */
  signIn?: boolean
  /** The request id of a save that goes out again; the page's own by default. */
  traceId?: number
  onUpload?: (fraction: number) => void
}

let traceId = Date.now()
const retryConnectQtys: Record<string, number> = {}

/** The next request counts as a new submission. */
export function resetTraceId(): void {
  traceId = Math.max(Date.now(), traceId + 1)
}

export const currentTraceId = (): number => traceId

/** Whether an answer's or a record's code is this one: codes come as numbers or as their digits. */
export const isCode = (value: unknown, code: number): boolean =>
  value !== null && value !== undefined && value !== '' && Number(value) === code

export const isOk = (answer: Answer | undefined): boolean => isCode(answer?.state, 0)

/** Paths are joined to the server's address; anything else is a full address already. */
export const makeAjaxUrl = (path: string): string =>
  /^\/(?!\/)/.test(path) ? serverUrl + path : path

/** A record as form fields: lists repeat their name with "[]", nested records name their keys in brackets. */
export function formText(data: Record<string, unknown>): string {
  const pairs: string[] = []
  const add = (name: string, value: unknown): void => {
    if (value === undefined) return
    if (Array.isArray(value)) {
      const repeated = name.endsWith('[]') ? name : `${name}[]`
      for (const one of value) add(typeof one === 'object' && one ? name : repeated, one)
    } else if (value !== null && typeof value === 'object') {
      for (const [key, one] of Object.entries(value)) add(`${name}[${key}]`, one)
    } else {
      pairs.push(`${encodeURIComponent(name)}=${encodeURIComponent(String(value ?? ''))}`)
    }
  }
  for (const [name, value] of Object.entries(data)) add(name, value)
  return pairs.join('&')
}

let loginEnded = false

/** The login has ended, or lacks a right: forget it and let the user sign in again. */
function endLogin(status: number): void {
  if (loginEnded) return
  loginEnded = true
  if (isWeiXin() && status === 401) {
    // The start screen counts its rounds, so that a sign-in that never succeeds comes to an end.
    const rounds = localStorage.getItem('retryQty')
    localStorage.clear()
    if (rounds) localStorage.setItem('retryQty', rounds)
    const { token: _token, staffId: _staffId, ...rest } = getLoginInfo()
    saveLoginInfo(rest)
    location.assign(wechatSignInUrl(appId, startScreen(), '/member/ucenter.html'))
    return
  }
  localStorage.clear()
  const message =
    status === 401
      ? t('common.msgLoginExpired', '登录超时，重新登录')
      : t('common.msgNoRight', '您没有操作权限，请重新登录')
  alert(message).then(() => loadInPlace('/html/member/login.html'))
}

/** What a failed answer says, for the user. */
function failureText(request: XMLHttpRequest): string {
  try {
    const answer = JSON.parse(request.responseText)
    if (isCode(answer?.state, -1) && answer.message) return String(answer.message)
  } catch {
    // a page of some server on the way, not an answer
  }
  return networkError(request.status ? request.statusText : '')
}

export const networkError = (detail = ''): string =>
  t('common.networkError', '网络错误，请检查网络后重试') + detail

/**
 * Sends a request and calls `success`, `error` and `complete`.
 * The promise gives the answer, or nothing when none came that can be used: the user has been told then.
 */
// biome-ignore lint/suspicious/noExplicitAny: callers that don't name a type read the answer as it comes
export function ajax<T = any>(options: AjaxOptions<T>): Promise<Answer<T> | undefined> {
  const id = options.traceId ?? traceId
  return new Promise((resolve) => send(options, id, resolve))
}

function send<T>(
  options: AjaxOptions<T>,
  id: number,
  resolve: (answer: Answer<T> | undefined) => void,
): void {
  const { url, data, contentType = '' } = options
  const request = new XMLHttpRequest()
  const method = (options.type ?? 'get').toUpperCase()
  let address = url
  let body: string | FormData | null = null
  const headers: Record<string, string> = { ...(options.headers ?? { token: getToken() }) }
  if (contentType) headers['Content-Type'] = contentType
  if (data instanceof FormData) body = data
  else if (typeof data === 'string') body = data
  else if (data && /application\/json/i.test(contentType)) body = JSON.stringify(data)
  else if (data) body = formText(data)
  if (method === 'GET' && typeof body === 'string') {
    address = addQuery(url, body)
    body = null
  } else if (typeof body === 'string' && !contentType) {
    headers['Content-Type'] = 'application/x-www-form-urlencoded; charset=UTF-8'
  }
  request.open(method, address)
  request.timeout = options.timeout ?? 120000
  headers.traceId = String(id)
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
  if (options.onUpload) {
    request.upload.onprogress = (event) => options.onUpload!(event.loaded / event.total)
  }

  const finish = (answer?: Answer<T>) => {
    if (options.complete) {
      options.complete(request)
    } else {
      hideProgress()
      const token = request.getResponseHeader('token')
      if (token) updateLoginInfo({ token })
    }
    resolve(answer)
  }

  const fail = (status: string, error: string) => {
    if (!options.signIn && (request.status === 401 || request.status === 403)) {
      hideProgress()
      endLogin(request.status)
      return finish()
    }
    if (options.error) {
      options.error(request, status, error)
      return finish()
    }
    if (!request.status) {
      const tries = (retryConnectQtys[url] = (retryConnectQtys[url] ?? 0) + 1)
      // The same id again: the first try may have been stored, only its answer lost.
      if (tries <= 2) return send(options, id, resolve)
      delete retryConnectQtys[url]
    }
    resetTraceId()
    finish()
    alert(failureText(request))
  }

  request.onload = () => {
    delete retryConnectQtys[url]
    // Pages loaded from the app's own folder answer with status 0.
    if (request.status >= 400) return fail('error', request.statusText)
    let answer: Answer<T>
    try {
      answer = (
        options.dataType === 'text' ? request.responseText : JSON.parse(request.responseText)
      ) as Answer<T>
    } catch {
      return fail('parsererror', 'parsererror')
    }
    try {
      options.success?.(answer)
    } finally {
      finish(answer)
    }
  }
  request.onerror = () => fail('error', '')
  request.onabort = () => fail('abort', '')
  request.ontimeout = () => fail('timeout', 'timeout')
  request.send(body)
}
