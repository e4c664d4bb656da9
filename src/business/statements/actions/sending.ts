/*
 * Sends statements to customers or takes them back, one at a time or a whole batch. Both exported
 * calls fill in the address, the data and the texts, and hand them to one shared routine that
 * saves, reports success and reloads. Follow-up questions from the server are prepared for a
 * single statement; a batch passes an empty set.
 */
import type { RepInfo } from '#business/statements'
import { toast } from '#kit'
import { type SaveOptions, save, t } from '#runtime'
import { type AskingScreen, firstFlag, questionsOf, type SendState } from './questions'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

interface Action extends Pick<SaveOptions<unknown>, 'about' | 'isAsSeen'> {
  button: HTMLElement
  /** Shows how things stand now. */
  reload: () => unknown
}

interface Move extends Action, Pick<SaveOptions<unknown>, 'url' | 'question' | 'questions'> {
  data: object
  done: string
}

/**
 * The reload after a success isn't awaited, so the promise settles without waiting for the screen.
 * When nothing was saved, no toast appears, and reloading is left to `save`, which gets it as
 * `afterRefusal`.
 */
async function move({ reload, done, ...options }: Move): Promise<void> {
  const saved = await save({ ...options, type: 'get', afterRefusal: reload })
  if (!saved) return
  toast(done)
  reload()
}

/** Sends a statement to the customer, or takes it back, by which nobody agrees to its sums. */
export const changeSendState = (
  { repId }: Pick<RepInfo, 'repId'>,
  sendState: SendState,
  { screen, isAsSeen, ...action }: Action & { screen: AskingScreen },
): Promise<void> =>
  move({
    ...action,
    isAsSeen: sendState ? isAsSeen : undefined,
    url: '/report/ajax/updateSendState',
    question: text(sendState ? 'msgConfirmSend' : 'msgConfirmCancel'),
    data: { repId, sendState, confirmFlag: firstFlag(screen, sendState) },
    questions: questionsOf(screen, sendState),
    done: text(sendState ? 'msgSendSuccess' : 'msgCancelSuccess'),
  })

/** Sends all statements of one making. */
export const sendBatch = (reportId: string, action: Action): Promise<void> =>
  move({
    ...action,
    url: '/report/ajax/updateAllSendStateByReportId',
    question: t('showReportCustomer.msgConfirmSend'),
    data: { reportId, sendState: 1 },
    questions: {},
    done: text('msgSendSuccess'),
  })
