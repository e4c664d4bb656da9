// The one way to save: nothing goes out twice, nothing typed is lost, and the button is free again whatever happens.
import { alert, confirm, hideProgress, showProgress } from '#kit'
import {
  type AjaxOptions,
  type Answer,
  ajax,
  currentTraceId,
  formText,
  isOk,
  resetTraceId,
} from './ajax'
import { disableButton, enableButton, isButtonEnabled } from './buttons'
import { checkForm } from './checks'
import type { Target } from './elements'
import { t } from './texts'
import { hashCode } from './values'

type Fields = Record<string, unknown>
/** A record, or the text of a form whose lists repeat their plain name. */
type Body = Fields | string

interface SaveOptions<T>
  extends Pick<AjaxOptions<T>, 'url' | 'contentType' | 'signIn' | 'success' | 'error'> {
  /** `post` unless told otherwise. */
  type?: string
  /** The buttons that are locked meanwhile; the first one guards against a second tap. */
  button: Target | Target[]
  /** Form whose fields are checked before anything is sent. */
  form?: Target
  /** Further checks: what is wrong, or nothing. Runs after the form's own. */
  check?: () => string | string[] | undefined | Promise<string | string[] | undefined>
  /** What is sent; asked when the checks have passed. `undefined` gives the save up. */
  data: Body | (() => Body | undefined | Promise<Body | undefined>)
  progress?: string
  /** Tells why the server refused, other than in an alert. */
  tellRefusal?: (message: string) => unknown
  /**
   * For showing how things stand after a refusal: somebody else may have been faster, or an earlier try whose answer
   * got lost. The user has been told then, and the buttons are free.
   */
  afterRefusal?: () => unknown
  /**
   * Answers that are questions: the state, and the fields that say "yes" when the same is sent again.
   * By default state -2 with `confirmFlag` 1; `{}` for a call that asks nothing.
   */
  questions?: Record<string, Fields>
  /** Puts such a question to the user; the answer's message unless told otherwise. */
  ask?: (answer: Answer<T>) => Promise<boolean>
  /** What goes out after a "yes" is still the same submission to the server: it keeps the request id. */
  keepTraceId?: boolean
  /** Leaves the buttons locked after a success, for screens that go on elsewhere. */
  keepLocked?: boolean
}

/**
 * The request ids of saves that nobody has answered: trying the same once more must not store it a second time.
 * They stay with the window's history, as what is typed does, should the page be put away and loaded again.
 */
const unanswered: Record<string, number> = history.state?.unanswered ?? {}

function setUnanswered(key: string, traceId?: number): void {
  if (traceId) unanswered[key] = traceId
  else delete unanswered[key]
  history.replaceState({ ...history.state, unanswered }, '')
}

/** Tells one submission from another. The position wavers between two tries and says nothing about what is saved. */
function submissionKey(url: string, data: Body): string {
  const text =
    typeof data === 'string'
      ? data.replace(/(^|&)gps=[^&]*/, '')
      : JSON.stringify({ ...data, gps: undefined })
  return `${hashCode(url + text)}/${text.length}`
}

function addFields(data: Body, fields: Fields): Body {
  if (typeof data !== 'string') return { ...data, ...fields }
  const others = data.split('&').filter((pair) => !(pair.split('=')[0]! in fields))
  return [...others, formText(fields)].join('&')
}

/**
 * Runs a save and gives the answer of a success. Otherwise nothing comes back,
 * the user has been told why, and everything typed is still there.
 */
// biome-ignore lint/suspicious/noExplicitAny: as in ajax
export async function save<T = any>(options: SaveOptions<T>): Promise<Answer<T> | undefined> {
  const buttons = Array.isArray(options.button) ? options.button : [options.button]
  if (!isButtonEnabled(buttons[0]!)) return undefined
  for (const button of buttons) disableButton(button)
  let saved: Answer<T> | undefined
  let isRefused = false
  const tellRefusal = (message: string) => {
    isRefused = true
    return (options.tellRefusal ?? alert)(message)
  }
  try {
    saved = await checkAndSend(options, tellRefusal)
  } finally {
    hideProgress()
    if (!saved || !options.keepLocked) for (const button of buttons) enableButton(button)
  }
  if (isRefused) options.afterRefusal?.()
  return saved
}

async function checkAndSend<T>(
  options: SaveOptions<T>,
  tellRefusal: (message: string) => unknown,
): Promise<Answer<T> | undefined> {
  const { form, questions = { '-2': { confirmFlag: 1 } } } = options
  const { ask = ({ message = '' }) => confirm(message) } = options
  const wrong = form ? checkForm(form).msg : []
  if (!wrong.length) wrong.push(...[(await options.check?.()) ?? []].flat())
  if (wrong.length) {
    await alert(wrong)
    return undefined
  }
  const first = typeof options.data === 'function' ? await options.data() : options.data
  if (!first) return undefined
  let data: Body = first
  const traceId = options.keepTraceId ? currentTraceId() : undefined
  for (;;) {
    showProgress(options.progress ?? t('common.txtSaving', '正在保存数据......'))
    const answer: Answer<T> | undefined = await sendOnce(options, data, traceId)
    if (!answer) return undefined
    if (isOk(answer)) return answer
    hideProgress()
    const yes: Fields | undefined = questions[String(answer.state)]
    if (!yes) {
      // The server names some of its texts by their key.
      const message = answer.message ? t(answer.message) : t('common.msgSaveFailed', '保存失败')
      await tellRefusal(message)
      return undefined
    }
    if (!(await ask(answer))) return undefined
    data = addFields(data, yes)
  }
}

async function sendOnce<T>(
  options: SaveOptions<T>,
  data: Body,
  newId = currentTraceId(),
): Promise<Answer<T> | undefined> {
  const { url, type = 'post', contentType, signIn, success, error } = options
  const key = submissionKey(url, data)
  const traceId = unanswered[key] ?? newId
  setUnanswered(key, traceId)
  const onAnswer = () => {
    setUnanswered(key)
    resetTraceId()
  }
  return ajax<T>({ url, type, data, contentType, signIn, success, error, traceId, onAnswer })
}
