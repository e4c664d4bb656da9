// The one way to save: nothing goes out twice, nothing typed is lost, and the button is free again whatever happens.
//
//   const saved = await save({ url: '/company/deptInfo/ajax/updateDeptInfo', button: 'btnSave', form, isAsSeen })
//   if (saved) goBack()
import { alert, confirm, showProgress } from '#kit'
import { type AjaxOptions, type Answer, ajax, isOk } from './ajax'
import { disableButton, enableButton, findButton, isButtonEnabled } from './buttons'
import { checkForm } from './checks'
import { goesOnAfter, tellDoubt } from './doubt'
import { find, type Target } from './elements'
import { isJsonType } from './encoding'
import { partOfSave, tellOthersPage } from './endLogin'
import { formFields, toJSON } from './forms'
import { isOthersPage } from './loginInfo'
import { askUser, type Given, type QuestionOptions, withReply } from './questions'
import {
  changeOf,
  doubtfulBefore,
  Inquiry,
  rememberChange,
  type Submission,
  settle,
  submissionOf,
} from './submission'
import { t } from './texts'
import { forgetFields } from './typedFields'

/** A record, a list for a call that takes JSON, or the text of a form (`formFields`). */
type Body = object | string

/**
 * What a repeated save does. Each save says one thing about it, and the rest follows:
 *
 * |                            | asks          | harmless      | counts        | find              | lookIn        |
 * | -------------------------- | ------------- | ------------- | ------------- | ----------------- | ------------- |
 * | who knows if it is stored  | nothing is    | the server    | the server    | a search          | the user      |
 * | no answer                  | "no network"  | "try again"   | "try again"   | "try again"       | user looks    |
 * | the next try               | a new request | a repeat      | a repeat      | a repeat          | a repeat      |
 * | then: "this one is stored" | refused       | done          | done          | done              | done          |
 * | then: "that is a repeat"   | refused       | done          | done          | found, or refused | user looks    |
 * | then: another refusal      | refused       | refused       | refused       | found, or refused | user looks    |
 * | then other content         | goes out      | goes out      | user is asked | goes out          | user is asked |
 * | the same after other saves | a new request | a new request | a repeat      | a repeat          | a repeat      |
 * | the same, entered anew     | a new request | a repeat      | a repeat      | a repeat          | user is asked |
 *
 * - `asks`: nothing is wanted but the answer, like a login or the address at which a contract is signed.
 * - `harmless`: done twice it is as if it was done once, like a change or a deletion. What was saved in between may have
 *   undone it, so it is done anew.
 * - `counts`: done twice it counts twice, and nowhere can be seen whether it was done, as where money is sent off.
 * - `find` is for what the server may refuse because somebody else has done the like. It gives the answer of an earlier try
 *   if that was stored, which then counts as this save's own; `false` if it surely wasn't, so that the next try is a new
 *   request; nothing if it can't tell. `sent` is what the save is about; `isSaid`, that the server says it has this one.
 * - `lookIn` is the address of the list that shows what this stores. With both, the user looks only if `find` finds nothing,
 *   but then also where the server says that this one is stored.
 *
 * The same content is the same request until the server has said that it is stored, so a repeat stores nothing twice. Who
 * enters it anew, in a form that lies over its own list or on another page, may have seen in the list that it is stored, and
 * mean another one. Without a list, another page knows nothing of it.
 */
export type Repeats<T = unknown> =
  | 'asks'
  | 'harmless'
  | 'counts'
  | {
      find?: (sent: Body, isSaid: boolean) => Promise<Answer<T> | false | undefined>
      lookIn?: string
      /**
       * What the user has entered, where more is sent that changes once it is stored, like what a customer is owed, or where
       * it comes in another order. By this the same is known again on another page.
       */
      entered?: (sent: Body) => unknown
      /** Whoever saves goes on asking by themselves after no answer: the user needn't try again. */
      isFollowed?: true
      /** Another call that does the same, so that a try through it without an answer counts as one through this. */
      otherWay?: string
    }

/**
 * Whether what the user decides by still is as they see it; otherwise they have been told. `wasTried`: an earlier try got
 * no answer, and may be what has changed since.
 */
export type IsAsSeen = (wasTried?: boolean) => Promise<boolean>

export interface SaveOptions<T>
  extends QuestionOptions<T>,
    Pick<AjaxOptions<T>, 'url' | 'contentType' | 'signIn' | 'success' | 'error' | 'failure'> {
  /** `post` unless told otherwise. */
  type?: string
  /**
   * The buttons that are locked meanwhile; the first one guards against a second tap. An empty list is for what is stored
   * by the way: nobody waits for it, and what is typed goes on being typed.
   */
  button: Target | Target[]
  /** Asked before anything else, with the buttons locked. */
  question?: string
  /** Names the record below that question, where it is one of several. */
  about?: string
  /** Its fields are checked before anything is sent, and go out as they stand unless there is `data`. */
  form?: Target
  /** Further checks: what is wrong, or nothing. Runs after the form's own. */
  check?: () => string | string[] | undefined | Promise<string | string[] | undefined>
  /** What is sent; asked when the checks have passed. `undefined` gives the save up. */
  data?: Body | (() => Body | undefined | Promise<Body | undefined>)
  /**
   * Asked last of all, and again after each question of the server. `anyway` where there is nothing to look at: nobody else
   * changes it, it is as right whatever they have changed, or `data` has just looked.
   */
  isAsSeen: IsAsSeen | 'anyway'
  progress?: string
  /** `harmless` unless told otherwise. */
  repeats?: Repeats<T>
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
  /** For what a form holds (`hear`): from `sent` on it may be stored, until it is `refused`. */
  hears?: (news: 'sent' | 'refused') => unknown
  /** Leaves the buttons locked after a success, for screens that go on elsewhere. */
  keepLocked?: boolean
}

/** Where nothing is changed that is there already, nobody has to look: a new record, or a question to the server. */
type Addition<T> = Omit<SaveOptions<T>, 'isAsSeen' | 'repeats'> & {
  repeats: Exclude<Repeats<T>, 'harmless'>
  isAsSeen?: IsAsSeen
}

type Saving<T> = SaveOptions<T> | Addition<T>

/**
 * Runs a save and gives the answer of a success. Otherwise nothing comes back,
 * the user has been told why, and everything typed is still there.
 */
// biome-ignore lint/suspicious/noExplicitAny: as in ajax
export async function save<T = any>(options: Saving<T>): Promise<Answer<T> | undefined> {
  const buttons = [options.button].flat()
  if (buttons[0] && !isButtonEnabled(buttons[0])) return undefined
  for (const button of buttons) disableButton(button)
  let answer: Answer<T> | undefined
  try {
    answer = await partOfSave(checkAndSend(options))
  } finally {
    if (!isOk(answer) || !options.keepLocked) for (const button of buttons) enableButton(button)
  }
  if (!answer) return undefined
  if (isOk(answer)) {
    const { repeats, signIn } = options
    // Where nothing was wanted but the answer, nothing is stored, and what is typed goes on being typed.
    if (repeats === 'asks' && !signIn) return answer
    if (!signIn) rememberChange()
    if (buttons[0]) forgetFields(options.form ? find(options.form) : findButton(buttons[0]))
    return answer
  }
  options.afterRefusal?.()
  return undefined
}

/** What is to be sent, unless something speaks against it, of which the user has been told. */
async function checkedBody<T>(options: Saving<T>): Promise<Body | undefined> {
  // What this page's checks ask the server would be answered for the other one.
  if (!options.signIn && isOthersPage()) {
    await tellOthersPage()
    return undefined
  }
  const { form, question, about } = options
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

/** Gives the server's last word, of which the user has been told; nothing when it had none, or the user gave up. */
async function checkAndSend<T>(options: Saving<T>): Promise<Answer<T> | undefined> {
  const data = await checkedBody(options)
  if (data === undefined) return undefined
  const { repeats = 'harmless' } = options
  const { find, isFollowed, lookIn, entered, otherWay } = typeof repeats === 'object' ? repeats : {}
  /** Neither a search nor the user can tell more of an earlier try. */
  const onlyServerKnows = !find && !lookIn
  const isAdded = lookIn || repeats === 'counts'
  let submission =
    repeats === 'asks'
      ? new Inquiry(options.url, '', '')
      : repeats === 'harmless'
        ? changeOf(options.url, data)
        : submissionOf(options.url, data, lookIn, entered?.(data))
  const isAsSeen = () =>
    typeof options.isAsSeen !== 'function' || options.isAsSeen(submission.state === 'doubtful')
  // First of all, since an earlier try that is stored can be what has changed since.
  if (isAdded && !(await goesOnAfter(submission, otherWay))) return undefined
  if (submission.state === 'stored') submission = submission.another()
  if (!(await isAsSeen())) return undefined
  // The look may have shown that a colleague has undone an earlier try.
  if (repeats === 'harmless') submission = changeOf(options.url, data)
  /** An earlier try was stored, and counts as this one. */
  const accept = (earlier: Answer<T>) => {
    submission.hear('stored')
    options.success?.(earlier)
    return earlier
  }

  let given: Given = {}
  for (;;) {
    options.hears?.('sent')
    const { answer, failure } = await send(
      options,
      withReply({ ...options, data }, given),
      submission,
    )
    if (answer && isOk(answer)) {
      if (lookIn) settle(options.url)
      return answer
    }
    // Where a refusal can be a question, the server's word for a repeat is none.
    const said = answer && submission.saidBy(answer.message)
    if (answer && !said) options.hears?.('refused')
    const reply = answer && !said && askUser(answer, options, given)
    if (reply) {
      // Some questions come as refusals.
      submission.hear('asked')
      const fields = await reply
      if (!fields || !(await isAsSeen())) return undefined
      given = { ...given, ...fields }
      continue
    }
    let found: Answer<T> | false | undefined
    if (submission.state === 'doubtful' && (answer || lookIn)) {
      const isSaid = said === 'stored'
      found = await find?.(data, isSaid)
      if (found) return accept(found)
      // What the server had accepted can have come to nothing since: where a search misses it, the user looks.
      if ((isSaid && !(find && lookIn)) || (said && onlyServerKnows)) {
        return accept({ ...answer!, state: 0, message: '' })
      }
    }
    const message = answer ? refusalIn(answer) : failure
    if (!message) return undefined
    if (!answer && !lookIn) {
      const mayTryAgain = submission.state === 'doubtful' && !isFollowed
      await alert(mayTryAgain ? [message, t('save.msgTryAgain')] : message)
      return undefined
    }
    if (answer) {
      if (found === false) submission.giveUp()
      if (!said) submission.isRefused = true
    }
    if (answer && (await options.meet?.(answer, message))) return answer
    if (!lookIn || submission.state !== 'doubtful') {
      const { tellRefusal = (text) => alert(text) } = options
      await tellRefusal(message, doubtfulBefore(submission).length > 0, answer)
      return answer
    }
    const verdict = await tellDoubt(submission, lookIn, message)
    if (!verdict) return answer
    if (verdict === 'stored') return accept({ state: 0, data: undefined as T })
    submission.hear('stored')
    submission = submission.another()
  }
}

async function send<T>(
  options: Saving<T>,
  request: Pick<AjaxOptions<T>, 'url' | 'data'>,
  submission: Submission,
): Promise<{ answer?: Answer<T>; failure?: string }> {
  const { type = 'post', contentType, signIn, success, error, failure, progress } = options
  let told: string | undefined
  // What is to be said then is more than that the network failed.
  const tellFailure = (message: string) => void (told = message)
  const call = { type, contentType, signIn, success, error, submission, failure, tellFailure }
  const sent = ajax<T>({ ...call, ...request })
  if ([options.button].flat().length) {
    showProgress(sent, progress ?? t('common.txtSaving', '正在保存数据......'))
  }
  return { answer: await sent, failure: told }
}

async function bodyOf<T>(options: Saving<T>): Promise<Body | undefined> {
  const { data, form } = options
  if (!data && form) return isJsonType(options.contentType) ? toJSON(form) : formFields(form)
  return typeof data === 'function' ? data() : data
}

/** The server names some of its texts by their key. */
const refusalIn = ({ message }: Answer): string =>
  message ? t(message) : t('common.msgSaveFailed', '保存失败')
