// The one way to save: nothing goes out twice, nothing typed is lost, and the button is free again whatever happens.
//
//   const saved = await save({ url: '/company/deptInfo/ajax/updateDeptInfo', button: 'btnSave', form })
//   if (saved) goBack()
//
//   the answer           what follows
//   a success            `save` gives it
//   a question           goes to the user, and the reply out with the same content
//   a refusal            is told
//   none                 "It may be done already. Please try again": the same content has the same request id then, see
//                        `submission.ts`
//   "this one is stored" is told, and is a success
import { alert, confirm, showProgress } from '#kit'
import { type AjaxOptions, type Answer, ajax, isCode, isOk } from './ajax'
import { disableButton, enableButton, findButton, isButtonEnabled } from './buttons'
import { checkForm } from './checks'
import { find, type Target } from './elements'
import { isJsonType } from './encoding'
import { partOfSave, tellOthersPage } from './endLogin'
import { formFields, toJSON } from './forms'
import { isOthersPage } from './loginInfo'
import { askUser, type Given, type QuestionOptions, withReply } from './questions'
import { endDoubts, forget, mayBeStored, type Submission, submissionOf } from './submission'
import { t } from './texts'
import { forgetFields } from './typedFields'

/** A record, a list for a call that takes JSON, or the text of a form (`formFields`). */
type Body = object | string

/**
 * What a save leaves on the server. A `change` done twice is as if it was done once, and of two the last one holds. An
 * `addition` counts each time. With `nothing`, only the answer is wanted, as of a sign-in.
 */
export type Stores = 'change' | 'addition' | 'nothing'

/** What goes out with a save and changes by itself, like linen under a reader. */
export interface Held {
  /** From the tap on it stays as it is. False when it can't be saved yet, as the user has been told. */
  hold(): Promise<boolean>
  /** It went out, and is stored. */
  saved(): Promise<unknown>
  /** The save is over, however it went. */
  letGo(): void
}

/** Whether what the user agrees to still is as they see it; otherwise they have been told. */
export type IsAsSeen = () => Promise<boolean>

export interface SaveOptions<T>
  extends QuestionOptions<T>,
    Pick<AjaxOptions<T>, 'url' | 'contentType' | 'signIn' | 'success' | 'error' | 'failure'> {
  /** `post` unless told otherwise. */
  type?: string
  /** A `change` unless told otherwise. */
  stores?: Stores
  /**
   * The buttons that are locked meanwhile; the first one guards against a second tap. An empty list is for what is stored
   * by the way: nobody waits for it, and what is typed goes on being typed.
   */
  button: Target | Target[]
  /** Held before anything is asked, checked or put together. */
  holds?: Held | undefined
  /** Asked before anything else, with the buttons locked. */
  question?: string | (() => string | undefined)
  /** Names the record below that question, where it is one of several. */
  about?: string
  /** Its fields are checked before anything is sent, and go out as they stand unless there is `data`. */
  form?: Target
  /** Further checks: what is wrong, or nothing. Runs after the form's own. */
  check?: () => string | string[] | undefined | Promise<string | string[] | undefined>
  /** What is sent; asked when the checks have passed. `undefined` gives the save up. */
  data?: Body | (() => Body | undefined | Promise<Body | undefined>)
  /** Asked last of all, where somebody agrees to counts or money: `#blocks/decision` has it. */
  isAsSeen?: IsAsSeen
  progress?: string
  /** Tells why the server refused, other than in an alert. `answer` is the server's. */
  tellRefusal?: (message: string, answer: Answer<T>) => unknown
  /** For a server that wants something else first, like a code: asks the user for it, and says whether that was all. */
  meet?: (answer: Answer<T>, message: string) => Promise<boolean>
  /** For showing how things stand after a refusal. The user has been told then, and the buttons are free. */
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
  const { holds } = options
  const buttons = [options.button].flat()
  if (buttons[0] && !isButtonEnabled(buttons[0])) return undefined
  for (const button of buttons) disableButton(button)
  let answer: Answer<T> | undefined
  try {
    if (holds && !(await holds.hold())) return undefined
    answer = await partOfSave(checkAndSend(options))
    if (isOk(answer)) await holds?.saved()
  } finally {
    holds?.letGo()
    if (!isOk(answer) || !options.keepLocked) for (const button of buttons) enableButton(button)
  }
  if (!answer) return undefined
  if (!isOk(answer)) {
    options.afterRefusal?.()
    return undefined
  }
  // Where nothing is stored, what is typed goes on being typed.
  const isOver = options.stores !== 'nothing' || options.signIn
  if (isOver && buttons[0]) {
    forgetFields(options.form ? find(options.form) : findButton(buttons[0]))
  }
  return answer
}

/** What is to be sent, unless something speaks against it, of which the user has been told. */
async function checkedBody<T>(options: SaveOptions<T>): Promise<Body | undefined> {
  // What this page's checks ask the server would be answered for the other one.
  if (!options.signIn && isOthersPage()) {
    await tellOthersPage()
    return undefined
  }
  const { form, about } = options
  const question = typeof options.question === 'function' ? options.question() : options.question
  const asked = question && about ? [question, about] : question
  if (asked && !(await confirm(asked, { title: t('common.msgTitle') }))) return undefined
  const wrong = form ? checkForm(form).msg : []
  if (!wrong.length) wrong.push(...[(await options.check?.()) ?? []].flat())
  if (wrong.length) {
    await alert(wrong)
    return undefined
  }
  return bodyOf(options)
}

async function bodyOf<T>({ data, form, contentType }: SaveOptions<T>): Promise<Body | undefined> {
  if (!data && form) return isJsonType(contentType) ? toJSON(form) : formFields(form)
  return typeof data === 'function' ? data() : data
}

/** Gives the server's last word, of which the user has been told; nothing when it had none, or the user gave up. */
async function checkAndSend<T>(options: SaveOptions<T>): Promise<Answer<T> | undefined> {
  const data = await checkedBody(options)
  if (data === undefined) return undefined
  const { url, stores = 'change', isAsSeen } = options
  /** The same has got no answer: it simply goes out again, and what has changed since may be its own doing. */
  const isRepeat = stores !== 'nothing' && submissionOf(url, data).isInDoubt
  if (!isRepeat && stores === 'addition' && !(await mayBeAdded(url))) return undefined
  if (!isRepeat && isAsSeen && !(await isAsSeen())) return undefined
  let given: Given = {}
  for (;;) {
    const submission = stores === 'nothing' ? stores : submissionOf(url, data)
    const { answer, failure } = await send(options, { data, given, submission })
    if (!answer) {
      if (failure) await alert(stores === 'nothing' ? failure : [failure, t('save.msgTryAgain')])
      return undefined
    }
    if (isOk(answer)) return answer
    if (submission !== 'nothing' && isStored(answer, submission)) {
      endDoubts(url)
      await alert(answer.message!)
      const earlier = { ...answer, state: 0, message: '' }
      options.success?.(earlier)
      return earlier
    }
    const reply = askUser(answer, options, given)
    if (!reply) {
      await tellRefusal(options, answer)
      return answer
    }
    // Some questions come as refusals. What is asked about isn't stored.
    if (submission !== 'nothing') forget(submission)
    const fields = await reply
    if (!fields) return undefined
    given = { ...given, ...fields }
  }
}

/** The server's words for a request that has reached it before: browsers repeat one by themselves when a connection breaks. */
export const isRepeated = ({ message = '' }: Answer): boolean => /此次提交已经?保存/.test(message)

/**
 * It had reached the server before, though no answer came. After an earlier try other words may say so, too; without one
 * they are about something that was there before. And that something can't be done twice doesn't say that it was done.
 */
const isStored = (answer: Answer, { isInDoubt }: Submission): boolean =>
  isCode(answer.state, -1) &&
  (isRepeated(answer) || (isInDoubt && /已经?保存/.test(answer.message ?? '')))

const isAboutRepeat = ({ message = '' }: Answer): boolean => /重复(提交|操作)/.test(message)

/** After a try without an answer, other content would be stored beside the first. */
const mayBeAdded = async (url: string): Promise<boolean> =>
  !mayBeStored(url) || confirm(t('save.msgSaveAnother'), { ok: t('save.btnSaveAnother') })

async function tellRefusal<T>(options: SaveOptions<T>, answer: Answer<T>): Promise<void> {
  // The server names some of its texts by their key.
  const refusal = answer.message ? t(answer.message) : t('common.msgSaveFailed', '保存失败！')
  const isInDoubt =
    options.stores !== 'nothing' && (mayBeStored(options.url) || isAboutRepeat(answer))
  const message = isInDoubt ? [refusal, t('save.msgMayBeStored')].join('\n') : refusal
  if (await options.meet?.(answer, message)) return
  if (options.tellRefusal) await options.tellRefusal(message, answer)
  else await alert(message)
}

interface Sent {
  data: Body
  given: Given
  submission: AjaxOptions['submission']
}

async function send<T>(
  options: SaveOptions<T>,
  { data, given, submission }: Sent,
): Promise<{ answer?: Answer<T>; failure?: string }> {
  const { type = 'post', contentType, signIn, success, error, failure, progress } = options
  let told: string | undefined
  // What is to be said then is more than that the network failed.
  const tellFailure = (message: string) => void (told = message)
  const call = { type, contentType, signIn, success, error, submission, failure, tellFailure }
  const sent = ajax<T>({ ...call, ...withReply({ ...options, data }, given) })
  if ([options.button].flat().length) {
    showProgress(sent, progress ?? t('common.txtSaving', '正在保存数据......'))
  }
  return { answer: await sent, failure: told }
}
