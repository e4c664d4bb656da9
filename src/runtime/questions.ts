// Some saves are answered with a question. What the user says to it goes out with the same content once more.
//
//   questions: {
//     '-3': [
//       { text: t('…txtAllow'), fields: { confirmOutFlag: 1 } },
//       { text: t('…txtDisAllow'), fields: { confirmOutFlag: 2 } },
//       { text: t('…txtCancel') },
//     ],
//   }
import { ask, confirm } from '#kit'
import { addQuery } from './address'
import { type AjaxOptions, type Answer, isCode } from './ajax'
import { isJsonType, replaceFields } from './encoding'
import { t } from './texts'

/** What the user has told the server so far. */
export type Given = Record<string, unknown>

/** One way to answer: its caption, which says what happens, and what the server is told. */
interface Reply {
  text: string
  /** Without them nothing is sent: the user gives the save up. */
  fields?: object
}

/** By the `state` of the answer that asks: the fields of a plain "yes", or all that can be replied. */
type Questions = Record<string, object | Reply[] | undefined>

export interface QuestionOptions<T> {
  /**
   * The answers that are questions; state -2 with `confirmFlag` 1 unless told otherwise, `{}` for a call that asks
   * nothing. Where it depends on what the user has replied before, a function of that.
   */
  questions?: Questions | ((given: Given) => Questions)
  /** Puts a yes-or-no question to the user in other words than the answer's message. */
  ask?: (answer: Answer<T>) => Promise<boolean>
}

/** Puts the question that an answer is to the user, and gives the reply; no promise when it is none. */
export function askUser<T>(
  answer: Answer<T>,
  options: QuestionOptions<T>,
  given: Given,
): Promise<object | undefined> | undefined {
  const { questions = { '-2': { confirmFlag: 1 } } } = options
  const known: Questions = typeof questions === 'function' ? questions(given) : questions
  const question = known[String(answer.state)]
  // Where -1 asks something, too, a failed request still refuses.
  const isRefusal = answer.isFailure && isCode(answer.state, -1)
  if (!question || isRefusal) return undefined
  const message = t(answer.message ?? '')
  if (Array.isArray(question)) {
    const replies: Reply[] = question
    return ask(
      message,
      replies.map(({ text, fields }) => ({ text, value: fields })),
      { title: t('common.msgTitle') },
    )
  }
  const { ask: isYes = () => confirm(message, { title: t('common.msgTitle') }) } = options
  return isYes(answer).then((yes) => (yes ? question : undefined))
}

/** The reply stands with the other fields; beside a body of JSON it stands in the address. */
export function withReply(
  { url, data = '', contentType }: Pick<AjaxOptions, 'url' | 'data' | 'contentType'>,
  given: Given,
): Pick<AjaxOptions, 'url' | 'data'> {
  if (!Object.keys(given).length) return { url, data }
  if (isJsonType(contentType)) {
    const [path = '', query = ''] = url.split('?')
    return { url: addQuery(path, replaceFields(query, given)), data }
  }
  if (typeof data === 'string') return { url, data: replaceFields(data, given) }
  return { url, data: { ...data, ...given } }
}
