// Requests to the server. Every screen talks to it through `ajax`.
import { alert } from '#kit'
import { serverUrl } from '#settings'
import { addQuery } from './address'
import { tellNewsFromHere } from './changes'
import { formText, isJsonType } from './encoding'
import { endLogin, hasLoginEnded, tellOthersPage } from './endLogin'
import { getLoginInfo, getToken, isOthersPage, updateLoginInfo } from './loginInfo'
import { isForGuests } from './rights'
import { parseServerJson } from './serverJson'
import { endDoubts, lose, refuse, requestId, type Submission, sendOut } from './submission'
import { t } from './texts'
import { whileSaving } from './unsaved'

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
  /** A path on the server, or a full address. */
  url: string
  type?: string
  /** Fields of a form, or with a JSON `contentType` whatever JSON can say. */
  data?: object | string
  headers?: Record<string, string>
  contentType?: string
  timeout?: number
  success?: (answer: Answer<T>) => void
  /** Replaces the usual handling of a failure: no repeat, no message. An ended login ends all the same. */
  error?: (request: XMLHttpRequest, status: string, error: string) => void
  /** Tells why no answer came that can be used; an alert unless told otherwise. */
  tellFailure?: (message: string) => unknown
  /** What is said when the server has failed, before the name of its status. A lost connection is called by its own. */
  failure?: string
  /** Replaces the usual end of a request: the login isn't renewed. */
  complete?: (request: XMLHttpRequest) => void
  /** A sign-in: being refused by it ends no login, and it isn't repeated once its time has run out. */
  signIn?: boolean
  /**
   * The user saves: the page waits for the answer. What may be stored by it keeps its request id until it is answered; with
   * `nothing`, only the answer is wanted.
   */
  submission?: Submission | 'nothing'
  /** Nothing that the user wants depends on it (`askAside`): whoever has no right to ask it stays signed in. */
  isAside?: boolean
  /** The user may leave the page meanwhile: whatever this prepares is called off then. */
  mayBeLeft?: boolean
  onUpload?: (fraction: number) => void
}

const isThere = (value: unknown) => value !== null && value !== undefined && value !== ''

/** Whether two codes or keys are the same: they come as numbers or as their digits. Nothing is like nothing. */
export const isCode = (value: unknown, code: unknown): boolean =>
  isThere(value) &&
  isThere(code) &&
  // Long keys are no numbers that could be told apart.
  (Number.isSafeInteger(Number(value)) ? Number(value) === Number(code) : value === code)

/**
 * Whether a record's own code or count is 0: servers leave out what is 0. Only for what the call always tells; where it never
 * does, nothing says nothing.
 */
export const isZero = (value: unknown): boolean => !isThere(value) || isCode(value, 0)

export const isOk = (answer: Answer | undefined): boolean => isCode(answer?.state, 0)

/** Paths are joined to the server's address; anything else is a full address already. */
export const makeAjaxUrl = (path: string): string =>
  /^\/(?!\/)/.test(path) ? serverUrl + path : path

/** The login is the server's own business: neither the token nor what renews it passes to another site. */
export const isServer = (url: string): boolean => originOf(url) === originOf(serverUrl)
const originOf = (url: string) => new URL(url, location.href).origin

/** The server's answer; none when the body is a page of some other server on the way. */
function answerIn<T>(request: XMLHttpRequest): Answer<T> | undefined {
  try {
    const answer = parseServerJson(request.responseText)
    return answer && typeof answer === 'object' ? answer : undefined
  } catch {
    return undefined
  }
}

/**
 * The server may refuse by a failed request, marked here by `isFailure`: its words are an answer like any other, never a
 * success. What it passes on from others has their code before the text: "070003---请输入验证码".
 */
function refusalIn<T>(request: XMLHttpRequest): Answer<T> | undefined {
  const answer = answerIn<T>(request)
  const [, code, text] = /^(-?\w+)---(.*)$/s.exec(String(answer?.message ?? '')) ?? []
  if (code) return { state: code, message: text!, data: undefined as T, isFailure: true }
  if (!answer || (isZero(answer.state) && !answer.message)) return undefined
  // A gateway tells so that the server didn't answer: what was sent may be stored.
  if (request.status > 500 && !isThere(answer.state)) return undefined
  return { ...answer, state: isZero(answer.state) ? -1 : answer.state, isFailure: true }
}

/** What is loaded is there by coming: not every call says how it went. Whoever saves has to be told. */
function loadedIn<T>(request: XMLHttpRequest): Answer<T> | undefined {
  const answer = answerIn<T>(request)
  if (answer && !isThere(answer.state)) answer.state = 0
  return answer
}

export const networkError = (detail = ''): string =>
  // An answer that came and can't be read has the status of a good one, which explains nothing.
  t('common.networkError', '网络错误，请稍后重试！') + (detail === 'OK' ? '' : detail)

function hear(submission: Submission, answer: Answer): void {
  if (isOk(answer)) endDoubts(submission.address)
  else refuse(submission)
}

/** A request on its way, through all its tries. */
interface Call<T> {
  id: number
  retryConnectQty: number
  resolve: (answer: Answer<T> | undefined) => void
}

/**
 * Sends a request and calls `success`, `error` and `complete`.
 * The promise gives the answer, or nothing when none came that can be used: the user has been told then.
 */
// biome-ignore lint/suspicious/noExplicitAny: callers that don't name a type read the answer as it comes
export function ajax<T = any>(options: AjaxOptions<T>): Promise<Answer<T> | undefined> {
  const answer = new Promise<Answer<T> | undefined>((resolve) => {
    send(options, { id: requestId(), retryConnectQty: 0, resolve })
  })
  const { submission, mayBeLeft } = options
  if (typeof submission === 'object') {
    // The screens behind may show something else by now.
    tellNewsFromHere()
    answer.then(tellNewsFromHere)
  }
  return submission && !mayBeLeft ? whileSaving(answer) : answer
}

function send<T>(options: AjaxOptions<T>, call: Call<T>): void {
  const { data, contentType = '' } = options
  const isSaving = !!options.submission
  const submission = typeof options.submission === 'object' ? options.submission : undefined
  if (isSaving && !options.signIn && hasLoginEnded()) return call.resolve(undefined)
  // Also before a repeat: the login can change between two tries.
  if (isSaving && !options.signIn && isOthersPage()) {
    call.resolve(undefined)
    tellOthersPage()
    return
  }
  const url = makeAjaxUrl(options.url)
  const request = new XMLHttpRequest()
  const method = (options.type ?? 'get').toUpperCase()
  let address = url
  let body: string | FormData | null = null
  const isOwn = isServer(url)
  const { staffId, token = '' } = getLoginInfo()
  const headers = { ...(options.headers ?? (isOwn ? { token } : {})) } as Record<string, string>
  if (contentType) headers['Content-Type'] = contentType
  // On the way back to a page a browser would answer from its cache, without what has been saved since. Other sites
  // need not allow the header, and the app, to which the server is one, never goes back to a page that was left.
  if (method === 'GET' && originOf(url) === location.origin) headers['Cache-Control'] = 'no-cache'
  if (data instanceof FormData) body = data
  else if (typeof data === 'string') body = data
  else if (data && isJsonType(contentType)) body = JSON.stringify(data)
  else if (data) body = formText(data)
  if (method === 'GET' && typeof body === 'string') {
    address = addQuery(url, body)
    body = null
  } else if (typeof body === 'string' && !contentType) {
    headers['Content-Type'] = 'application/x-www-form-urlencoded; charset=UTF-8'
  }
  request.open(method, address)
  request.timeout = options.timeout ?? 120000
  if (submission) sendOut(submission)
  // Where only the answer is wanted, a repeat would be told nothing but that it is one.
  headers.traceId = String(submission?.id ?? (isSaving ? requestId() : call.id))
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
  if (options.onUpload) {
    request.upload.onprogress = (event) => options.onUpload!(event.loaded / event.total)
  }

  /** Somebody else may have signed in meanwhile, or the login may be over. */
  let renewsLogin = false

  const finish = (answer?: Answer<T>) => {
    // First of all, since whoever waits must not wait for ever; it goes on only after the rest.
    call.resolve(answer)
    if (options.complete) return options.complete(request)
    const renewed = renewsLogin && request.getResponseHeader('token')
    if (renewed) updateLoginInfo({ token: renewed })
  }

  const isShutOut = () => request.status === 401 || request.status === 403
  const endsLogin = () => isOwn && !options.signIn && isShutOut()

  const fail = (status: string, error: string) => {
    const leaveToCaller = () => {
      try {
        options.error?.(request, status, error)
      } finally {
        finish()
      }
    }
    // Whoever isn't let in has stored nothing. Any other error may come from the way back.
    if (submission) isShutOut() ? refuse(submission) : lose(submission)
    if (endsLogin()) {
      const current = getToken()
      // The token was renewed while this was under way, or somebody has signed in again: the login goes on.
      if (request.status === 401 && 'token' in headers && current && current !== headers.token) {
        return send(options, call)
      }
      // A guest sees as much as guests may, and isn't sent away to sign in.
      if (isForGuests(location.pathname)) return leaveToCaller()
      if (options.isAside && request.status === 403) return leaveToCaller()
      endLogin(request.status, isSaving)
      return finish()
    }
    if (options.error) return leaveToCaller()
    // The same id again: the first try may have been stored, only its answer lost. After a time-out the user has waited
    // long enough, and decides.
    const isBroken = !request.status && status !== 'timeout'
    if (isBroken && ++call.retryConnectQty <= 2) return send(options, call)
    finish()
    const { tellFailure = alert, failure } = options
    const { status: code, statusText } = request
    tellFailure(failure && code >= 400 ? failure + statusText : networkError(statusText))
  }

  request.onload = () => {
    const hasFailed = request.status >= 400
    const readAnswer = isSaving ? answerIn<T> : loadedIn<T>
    const readRefusal = () => (endsLogin() ? undefined : refusalIn<T>(request))
    const answer = hasFailed ? readRefusal() : readAnswer(request)
    renewsLogin = isOwn && (staffId === undefined || getLoginInfo().staffId === staffId)
    // Pages loaded from the app's own folder answer with status 0.
    if (hasFailed && !answer) return fail('error', request.statusText)
    if (answer === undefined) return fail('parsererror', 'parsererror')
    try {
      options.success?.(answer)
    } finally {
      if (submission) hear(submission, answer)
      finish(answer)
    }
  }
  request.onerror = () => fail('error', '')
  request.onabort = () => fail('abort', '')
  request.ontimeout = () => fail('timeout', 'timeout')
  request.send(body)
}
