// What users hand in to be stored: an address with its content. The server knows a submission again by its request id.
// So each has one of its own from its first try on, which an answer ends: it may take a further request with the same id
// for a repeat. Only a refusal after a try without an answer doesn't, since that try may be stored, nor does the server's
// word that it had this one before: then a browser has sent it twice without telling the page.
// A payment is no submission: what is being paid belongs to the device, and ends by time (`#business/payments`).
import { tellNewsFromHere } from './changes'
import { keepOnDevice, keptOnDevice } from './device'
import { replaceFields } from './encoding'
import { isInDialog, owner } from './pageHistory'
import { watchStored } from './unsaved'

/**
 * What becomes known of a submission. `sent`: a try is under way. `refused`: by the server. `asked`: it wants to know
 * something first, so nothing is stored. `repeated`: it says that it had the same before. `lost`: the try got no answer.
 */
type News = 'sent' | 'refused' | 'asked' | 'repeated' | 'lost' | 'stored'

/** `doubtful`: it may be stored, although the server hasn't said so. */
const states = {
  sent: 'sent',
  refused: 'open',
  asked: 'open',
  repeated: 'doubtful',
  lost: 'doubtful',
  stored: 'stored',
} as const

const LATEST = 'latestRequestId'
const LATEST_CHANGE = 'latestChange'
let latest = 0

/** For a request that stores nothing. Like all of them, a time stamp in milliseconds. */
export function requestId(): number {
  latest = Math.max(Date.now(), latest + 1)
  return latest
}

/** Unlike any other of this device, whichever window it comes from. */
function submissionId(): number {
  latest = Math.max(latest, Number(localStorage.getItem(LATEST)) || 0)
  const id = requestId()
  localStorage.setItem(LATEST, String(id))
  return id
}

/** Whether a refusal says that this very submission was sent before. */
export const isOwnRepeat = (message = ''): boolean => message.includes('此次提交')

/** Whether it says so of the same content. Perhaps it means this submission, perhaps somebody else's. */
export const isRepeat = (message = ''): boolean => /重复提交|已经?保存/.test(message)

export class Submission {
  /** The address of the list in which it can be seen whether it is stored, where saving it twice would make two. */
  declare lookIn: string | undefined
  state: (typeof states)[News] = 'open'

  // What is known of a try besides its state. The next try ends the first four.

  /** The user goes on with other content although it may be stored (`doubt.ts`), so nobody asks about that again. */
  declare isTold?: boolean
  /** The user has looked and didn't find it: on this page the same is meant as a repeat, also from a form that is opened anew. */
  declare isMissed?: boolean
  /** Something else was saved on this page since: `mayBeStored` says nothing of it, since something else is typed there. */
  declare isPast?: boolean
  /**
   * Its user may have seen in its list since whether it is stored: the form lies over that list and was left, or the whole page
   * was. `goesOnAfter` asks whether the same entered anew is another one.
   */
  declare isLeft?: boolean
  /** `tellDoubt` has asked the user to look whether it is stored: the next time it asks what they have found. */
  declare isAskedFor?: true
  /** `save` heard another refusal than "a repeat": for `saidBy` the server's word that it has this one proves nothing. */
  declare isRefused?: true
  /** A try got no answer: for `saidBy` a repeat can be this one's. */
  declare private isLost?: boolean

  id = submissionId()
  /** When it was tried last, on the clock of the ids. */
  private sentAt = this.id

  constructor(
    readonly address: string,
    readonly content: string,
    /** By what it is known again on another page (`sentBefore`). */
    readonly facts: string,
  ) {}

  hear(news: News): void {
    if (news === 'lost') this.isLost = true
    if (news === 'sent') this.isLost ||= this.state === 'doubtful'
    if (news === 'sent') this.sentAt = requestId()
    if (news === 'sent') this.isPast = this.isLeft = this.isTold = this.isMissed = false
    // A refusal says nothing about an earlier try that got no answer.
    if (!this.isLost || news === 'stored' || news === 'asked') {
      this.state = states[news]
      this.isLost = false
    } else this.state = 'doubtful'
    if (news === 'stored') known.delete(this)
    else known.add(this)
    keepKnown(this)
    if (this.state === 'open') this.id = submissionId()
    tellNewsFromHere()
  }

  /**
   * What a refusal says of an earlier try, be it one that the page doesn't know of. `stored`: this very submission is there.
   * `repeat`: the like of it is there, which others may have stored.
   */
  saidBy(refusal = ''): 'stored' | 'repeat' | undefined {
    if (!this.isLost || !isRepeat(refusal)) return undefined
    return !this.isRefused && isOwnRepeat(refusal) ? 'stored' : 'repeat'
  }

  isBefore(change = 0): boolean {
    return this.sentAt < change
  }

  /** The next try is a submission of its own, whatever the server remembers of this one. */
  giveUp(): void {
    known.delete(this)
    keepKnown(this)
  }

  /** One more of the same, which no repeat passes for. */
  another(): Submission {
    const { address, content, facts, lookIn } = this
    return Object.assign(new Submission(address, content, facts), { lookIn })
  }

  /** What the user is told of it, or tells, is still so after the page was loaded again. */
  note(what: 'isAskedFor' | 'isTold' | 'isMissed'): void {
    this[what] = true
    keepKnown(this)
  }
}

/**
 * A call that is there for its answer. Each try is a new request, since only that is sure to be answered: a server tells a
 * repeat nothing but that it is one.
 */
export class Inquiry extends Submission {
  override hear(news: News): void {
    if (news === 'sent') this.id = submissionId()
  }

  override saidBy(): undefined {}
}

/** What was sent from a picker has to be known when it is opened again. */
const { keep, kept } = window.screenMemory!
const KEY = `submissions${isInDialog() ? location.pathname : ''}`

function keepKnown(news?: Submission): void {
  const sent = [...known].filter(({ state }) => state !== 'open')
  keep(KEY, sent.length ? sent : undefined)
  if (!news?.lookIn) return
  const others = keptOfAll().filter(({ id }) => id !== news.id)
  keepOnDevice(OF_ALL, [...others, ...sent.filter((each) => each === news)])
}

/** Whether this page has the list, be it under the form. */
export const isOnThisPage = (lookIn?: string): boolean =>
  !!lookIn && location.pathname.endsWith(lookIn.split('?')[0]!)

/** Nobody hears any more what became of a try that was under way. */
const revive = (sent: Partial<Submission>, isLeft = isOnThisPage(sent.lookIn)): Submission =>
  Object.assign(Object.create(Submission.prototype), sent, {
    state: 'doubtful',
    isLost: true,
    isLeft,
  })

/** Those of this page that have been sent, until they are stored, also after it was put away and loaded again. */
const known = new Set((kept<object[]>(KEY) ?? []).map((sent) => revive(sent)))

/**
 * The same of all pages, as far as a list shows what is stored: after a lost answer people leave the form, and enter the same
 * in a new one, perhaps after they had to sign in again. Nobody does so a day later.
 */
const OF_ALL = `submissions ${owner}`
const keptOfAll = (): Submission[] =>
  (keptOnDevice<Submission[]>(OF_ALL) ?? []).filter(({ id }) => id > Date.now() - 86_400_000)

export const submissionWith = (id: number | undefined): Submission | undefined =>
  [...known].find((each) => each.id === id)

/** What stands for a content that can be long, or as good as a password. Two numbers, since one is soon met again. */
function markOf(content: string): string {
  let [first, second] = [0, 0]
  for (let i = 0; i < content.length; i++) {
    first = (Math.imul(31, first) + content.charCodeAt(i)) | 0
    second = (Math.imul(1_000_003, second) + content.charCodeAt(i)) | 0
  }
  return `${first}/${second}/${content.length}`
}

/**
 * Differs between two tries and says nothing about what is stored: the position wavers, and a signed request carries
 * its time.
 */
const wavering = { gps: undefined, tm: undefined, sign: undefined }

function addressOf(url: string): string {
  const [path = '', query = ''] = url.split('?')
  return [path, replaceFields(query, wavering)].filter(Boolean).join('?')
}

/** Whoever enters the same on another page takes its photos anew. */
const takenAnew = { ...wavering, imgUrl: undefined, images: undefined, attachments: undefined }

/** `entered` as `Repeats` has it. */
function sentBefore(url: string, data: object | string, entered?: unknown) {
  const address = addressOf(url)
  const markWithout = (fields: object) =>
    markOf(
      typeof data === 'string'
        ? replaceFields(data, fields)
        : JSON.stringify({ ...data, ...fields }),
    )
  const content = markWithout(wavering)
  const facts = entered ? markOf(JSON.stringify(entered)) : markWithout(takenAnew)
  const own = [...known].filter((each) => each.address === address)
  const isLeft = (each: Submission) =>
    each.address === address && each.facts === facts && !own.some(({ id }) => id === each.id)
  const before = own.find((each) => each.content === content)
  const left = before ? undefined : keptOfAll().find(isLeft)
  const revived = left && revive({ ...left, content, isMissed: false }, true)
  return { address, content, facts, submission: revived ?? before }
}

/** The submission of this content: the same one again until it is stored. */
export function submissionOf(
  url: string,
  data: object | string,
  lookIn?: string,
  entered?: unknown,
): Submission {
  const before = sentBefore(url, data, entered)
  const submission =
    before.submission ?? new Submission(before.address, before.content, before.facts)
  submission.lookIn ??= lookIn
  return submission
}

/**
 * The same for what can be stored twice without harm. Where something else was changed since the last try, that may have
 * undone it: a member is stopped, let back in and stopped again. As a repeat it would pass for a success and do nothing.
 */
export function changeOf(url: string, data: object | string): Submission {
  const submission = submissionOf(url, data)
  if (!submission.isBefore(keptOnDevice<number>(LATEST_CHANGE))) return submission
  submission.giveUp()
  return submissionOf(url, data)
}

/** Something was saved, from whichever window of this device. Whoever signs in changes nothing by it. */
export function rememberChange(): void {
  keepOnDevice(LATEST_CHANGE, requestId())
  for (const each of known) each.isPast = true
  keepKnown()
}

/** A look at a record has told how it stands: what an earlier try may have done to it counts no more. */
export const rememberLook = (): void => keepOnDevice(LATEST_CHANGE, requestId())

/** The user has been elsewhere on this page, perhaps at its list, and begins to enter something. */
export function enterAnew(): void {
  for (const each of known) each.isLeft = isOnThisPage(each.lookIn)
}

/** Whether this content was sent and may be stored, although nobody has said so. */
export const isDoubtful = (url: string, data: object | string): boolean =>
  sentBefore(url, data).submission?.state === 'doubtful'

/**
 * What may be stored unbeknown to the user beside this submission: other content for the same address, or for `otherWay`, which
 * does the same.
 */
export const doubtfulBefore = (submission: Submission, otherWay = ''): Submission[] =>
  [...known].filter(
    (each) =>
      each.state === 'doubtful' &&
      !each.isTold &&
      !each.isMissed &&
      each !== submission &&
      [submission.address, addressOf(otherWay)].includes(each.address),
  )

/** The user has done with an address: what is sent there from now on is new, be it the same once more. */
export function settle(url: string): void {
  const address = addressOf(url)
  for (const each of known) if (each.address === address) each.hear('stored')
}

/** Whether something that was sent since this page's last success may be stored although nobody has said so. */
export const mayBeStored = (): boolean =>
  [...known].some(({ state, isPast }) => state === 'doubtful' && !isPast)
watchStored(mayBeStored)
