// The one way to save: nothing goes out twice, nothing typed is lost, and the button is free again whatever happens.
//
//   const saved = await save({ url: '/company/deptInfo/ajax/saveDeptInfo', button: 'btnSave', form: '#formData' })
//   if (saved) goBack()
import { alert, confirm, showProgress } from '#kit'
import { type AjaxOptions, type Answer, ajax, isOk } from './ajax'
import { disableButton, enableButton, isButtonEnabled } from './buttons'
import { checkForm } from './checks'
import { goesOnAfter, tellDoubt } from './doubt'
import type { Target } from './elements'
import { isJsonType } from './encoding'
import { partOfSave, tellOthersPage } from './endLogin'
import { formFields, toJSON } from './forms'
import { isOthersPage } from './loginInfo'
import { askUser, type Given, type QuestionOptions, withReply } from './questions'
import { changeOf, doubtfulBefore, type Submission, settle, submissionOf } from './submission'
import { t } from './texts'
import { forgetFields } from './typedFields'

/** A record, a list for a call that takes JSON, or the text of a form (`formFields`). */
type Body = object | string

export interface SaveOptions<T>
  extends QuestionOptions<T>,
    Pick<AjaxOptions<T>, 'url' | 'contentType' | 'signIn' | 'success' | 'error' | 'failure'> {
  /** `post` unless told otherwise. */
  type?: string
  /** The buttons that are locked meanwhile; the first one guards against a second tap. */
  button: Target | Target[]
  /** Asked before anything else, with the buttons locked. */
  question?: string
  /** Its fields are checked before anything is sent, and go out as they stand unless there is `data`. */
  form?: Target
  /** Further checks: what is wrong, or nothing. Runs after the form's own. */
  check?: () => string | string[] | undefined | Promise<string | string[] | undefined>
  /** What is sent; asked when the checks have passed. `undefined` gives the save up. */
  data?: Body | (() => Body | undefined | Promise<Body | undefined>)
  progress?: string
  /**
   * Where the user can see what this save stores, as the address of the list. To be told wherever saving twice makes
   * two: a save without an answer may have been stored, and the user has to look before entering it again.
   */
  seenIn?: string
  /**
   * Done twice it counts twice, and nowhere can be seen whether it was done, as where money is sent off. Until the server
   * has answered it goes out as the same request, and anything else only after a question.
   */
  countsTwice?: boolean
  /** Another call that does the same, so that a try through it without an answer counts as one through this. */
  otherWay?: string
  /**
   * Asked after a refusal when an earlier try got no answer, or the server speaks of a repeat: the answer of that try, if
   * it was stored and this can be found out. It then counts as this save's own. Where the user would have to look, it is
   * asked first. `sent` is what the save is about.
   */
  recover?: (sent: Body) => Promise<Answer<T> | undefined>
  /**
   * Tells why the server refused, other than in an alert. With `mayOtherHold`, other content was sent there before and
   * got no answer: it may be what is stored now, and the reason of the refusal. `answer` is the server's, if it gave one.
   */
  tellRefusal?: (message: string, mayOtherHold: boolean, answer?: Answer<T>) => unknown
  /**
   * For a server that wants something else first, like a code: asks the user for it, and says whether that was all. It
   * says nothing of an earlier try, and the user has to be able to meet it all the same.
   */
  meet?: (answer: Answer<T>, message: string) => Promise<boolean>
  /**
   * For showing how things stand after a refusal: somebody else may have been faster, or an earlier try whose answer
   * got lost. The user has been told then, and the buttons are free.
   */
  afterRefusal?: () => unknown
  /** Leaves the buttons locked after a success, for screens that go on elsewhere. */
  keepLocked?: boolean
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
  let answer: Answer<T> | undefined
  try {
    answer = await partOfSave(checkAndSend(options))
  } finally {
    if (!isOk(answer) || !options.keepLocked) for (const button of buttons) enableButton(button)
  }
  if (!answer) return undefined
  if (isOk(answer)) {
    forgetFields()
    return answer
  }
  options.afterRefusal?.()
  return undefined
}

/** Gives the server's last word, of which the user has been told; nothing when it had none, or the user gave up. */
async function checkAndSend<T>(options: SaveOptions<T>): Promise<Answer<T> | undefined> {
  // What this page's checks ask the server would be answered for the other one.
  if (!options.signIn && isOthersPage()) {
    await tellOthersPage()
    return undefined
  }
  const { form, seenIn, countsTwice = Boolean(seenIn), question } = options
  if (question && !(await confirm(question, { title: t('common.msgTitle') }))) return undefined
  const wrong = form ? checkForm(form).msg : []
  if (!wrong.length) wrong.push(...[(await options.check?.()) ?? []].flat())
  if (wrong.length) {
    await alert(wrong)
    return undefined
  }
  const data = await bodyOf(options)
  if (data === undefined) return undefined
  const isHarmlessTwice = !countsTwice && !options.recover
  let submission = isHarmlessTwice
    ? changeOf(options.url, data)
    : submissionOf(options.url, data, seenIn)
  if (countsTwice && !(await goesOnAfter(submission, options.otherWay))) return undefined
  /** An earlier try was stored, and counts as this one. */
  const accept = (earlier: Answer<T>) => {
    submission.store()
    options.success?.(earlier)
    return earlier
  }

  let given: Given = {}
  for (;;) {
    const { answer, failure } = await send(
      options,
      withReply({ ...options, data }, given),
      submission,
    )
    if (answer && isOk(answer)) {
      if (seenIn) settle(options.url)
      return answer
    }
    // Where a refusal can be a question, the server's word for a repeat is none.
    const isRepeat = answer && submission.isStoredBy(answer.message ?? '')
    const reply = answer && !isRepeat && askUser(answer, options, given)
    if (reply) {
      const fields = await reply
      if (!fields) return undefined
      given = { ...given, ...fields }
      continue
    }
    const earlier = await answerBefore(options, data, answer, submission)
    if (earlier) return accept(earlier)
    const message = answer ? refusalIn(answer) : failure
    if (!message) return undefined
    if (!seenIn && !answer) {
      await alert(options.signIn ? message : [message, t('save.msgTryAgain')])
      return undefined
    }
    if (!seenIn && submission.state === 'open') submission.giveUp()
    if (answer && (await options.meet?.(answer, message))) return answer
    if (!seenIn || submission.state !== 'doubtful') {
      const { tellRefusal = (text) => alert(text) } = options
      await tellRefusal(message, doubtfulBefore(submission).length > 0, answer)
      return answer
    }
    const verdict = await tellDoubt(submission, seenIn, message)
    if (!verdict) return answer
    if (verdict === 'stored') return accept({ state: 0, data: undefined as T })
    submission.store()
    submission = submissionOf(options.url, data, seenIn)
  }
}

/**
 * The answer of an earlier try that was stored without our hearing of it. Where saving twice would make two, only the
 * user can say whether it was this one.
 */
async function answerBefore<T>(
  { recover, seenIn }: SaveOptions<T>,
  data: Body,
  refusal: Answer<T> | undefined,
  submission: Submission,
): Promise<Answer<T> | undefined> {
  if (submission.state !== 'doubtful' || (!refusal && !seenIn)) return undefined
  if (recover) return recover(data)
  if (!refusal || seenIn || !submission.isStoredBy(refusal.message ?? '')) return undefined
  return { ...refusal, state: 0, message: t('common.msgSaveSuccess') }
}

async function send<T>(
  options: SaveOptions<T>,
  request: Pick<AjaxOptions<T>, 'url' | 'data'>,
  submission: Submission,
): Promise<{ answer?: Answer<T>; failure?: string }> {
  const { type = 'post', contentType, signIn, success, error, progress } = options
  let told: string | undefined
  // What is to be said then is more than that the network failed.
  const tellFailure = (message: string) => void (told = message)
  const { failure } = options
  const call = { type, contentType, signIn, success, error, submission, failure, tellFailure }
  const sent = ajax<T>({ ...call, ...request })
  const answer = await showProgress(sent, progress ?? t('common.txtSaving', '正在保存数据......'))
  return { answer, failure: told }
}

async function bodyOf<T>(options: SaveOptions<T>): Promise<Body | undefined> {
  const { data, form } = options
  if (!data && form) return isJsonType(options.contentType) ? toJSON(form) : formFields(form)
  return typeof data === 'function' ? data() : data
}

/** The server names some of its texts by their key. */
const refusalIn = ({ message }: Answer): string =>
  message ? t(message) : t('common.msgSaveFailed', '保存失败')
