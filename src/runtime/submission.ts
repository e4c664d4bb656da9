// What is sent to be stored has a request id, by which the server knows it again. The same content keeps its id until it is
// answered: whoever gets no answer and tries again stores nothing twice. A new page begins with new ids.
import { replaceFields } from './encoding'
import { isInDialog } from './pageHistory'
import { hashCode } from './values'

export interface Submission {
  readonly address: string
  /** Stands for what is sent, which can be long, or as good as a password. */
  readonly content: string
  readonly id: number
  /** A try got no answer: it may be stored. */
  isInDoubt: boolean
}

const LATEST = 'latestRequestId'

/** A time stamp in milliseconds, unlike any other of this device, whichever window it comes from. */
export function requestId(): number {
  const id = Math.max(Date.now(), (Number(localStorage.getItem(LATEST)) || 0) + 1)
  localStorage.setItem(LATEST, String(id))
  return id
}

/** What was sent from a picker has to be known when it is opened again. */
const { keep, kept } = window.screenMemory!
const KEY = `submissions${isInDialog() ? location.pathname : ''}`

/** Sent and not answered yet. Of those that were on their way when the page was loaded again, nobody has heard since. */
let open = (kept<Submission[]>(KEY) ?? []).map((each) => ({ ...each, isInDoubt: true }))

function hold(submissions: Submission[]): void {
  open = submissions
  keep(KEY, open.length ? open : undefined)
}

/** Differs between two tries and says nothing of what is stored: the position, and the time of a signed request. */
const wavering = { gps: undefined, tm: undefined, sign: undefined }

function addressOf(url: string): string {
  const [path = '', query = ''] = url.split('?')
  return [path, replaceFields(query, wavering)].filter(Boolean).join('?')
}

function contentOf(data: object | string): string {
  const text =
    typeof data === 'string'
      ? replaceFields(data, wavering)
      : JSON.stringify({ ...data, ...wavering })
  return `${hashCode(text)}/${text.length}`
}

/** The same content to the same address is the same submission, until it is answered. */
export function submissionOf(url: string, data: object | string): Submission {
  const [address, content] = [addressOf(url), contentOf(data)]
  const before = open.find((each) => each.address === address && each.content === content)
  return before ?? { address, content, id: requestId(), isInDoubt: false }
}

/** It goes out. Until it is answered, the same once more is a repeat. */
export const sendOut = (submission: Submission): void =>
  hold([...open.filter((each) => each !== submission), submission])

/** It is answered, or was never stored: the same once more is another one. */
export const forget = (submission: Submission): void =>
  hold(open.filter((each) => each !== submission))

/** A try got no answer. */
export function lose(submission: Submission): void {
  submission.isInDoubt = true
  sendOut(submission)
}

/** A refusal says nothing of an earlier try that got no answer: that one may be stored. */
export function refuse(submission: Submission): void {
  if (!submission.isInDoubt) forget(submission)
}

/** Something is stored there, or its user has done with it: what was sent there before is no matter any more. */
export const endDoubts = (url: string): void =>
  hold(open.filter(({ address }) => address !== addressOf(url)))

/** Whether something that was sent from here, or to this address, may be stored although no answer has come. */
export const mayBeStored = (url?: string): boolean =>
  open.some(({ isInDoubt, address }) => isInDoubt && (!url || address === addressOf(url)))
