// What users hand in to be stored: an address with its content. The server knows a submission again by its request id.
// So each has one of its own from its first try on, and keeps it for as long as it may be stored without our knowing.
import { replaceFields } from './encoding'
import { keepWithPage, keptWithPage } from './wayBack'

/**
 * `new`: nothing of it is stored. `sent`: a try is under way. `stored`: the server has said so.
 * `doubtful`: a try got no answer. It may be stored, and no refusal of a later try says anything about that.
 */
export type SubmissionState = 'new' | 'sent' | 'doubtful' | 'stored'

const LATEST = 'latestRequestId'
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

export class Submission {
  state: SubmissionState
  /** What follows a refusal, or a question of the server, has the same id. */
  keepsId = false
  /** The user knows that it may be stored, and goes on all the same. */
  isTold = false

  /** With an `id` it is one that nobody knows the end of. */
  constructor(
    readonly address: string,
    readonly content: string,
    public id?: number,
  ) {
    this.state = id ? 'doubtful' : 'new'
  }

  /** A try goes out, with this id. */
  send(): number {
    this.id ??= submissionId()
    if (this.state !== 'doubtful') this.become('sent')
    return this.id
  }

  /** The try got no answer of the server itself. */
  lose(): void {
    this.become('doubtful')
  }

  store(): void {
    this.become('stored')
  }

  /** The server has refused the try, or asks something first. */
  refuse(): void {
    if (this.state === 'doubtful') return
    if (!this.keepsId) this.id = undefined
    this.become('new')
  }

  private become(state: SubmissionState): void {
    this.state = state
    if (state === 'sent' || state === 'doubtful') open.add(this)
    else open.delete(this)
    const kept = [...open].map(({ address, content, id }) => ({ address, content, id }))
    keepWithPage(KEY, kept.length ? kept : undefined)
  }
}

const KEY = 'submissions'
/** Those that may be stored. A page that is put away never hears the end of what was under way. */
const open = new Set(
  (keptWithPage<Submission[]>(KEY) ?? []).map(
    ({ address, content, id }) => new Submission(address, content, id),
  ),
)

/** What stands for a content that can be long, or as good as a password. Two numbers, since one is soon met again. */
function markOf(content: string): string {
  let [first, second] = [0, 0]
  for (let i = 0; i < content.length; i++) {
    first = (Math.imul(31, first) + content.charCodeAt(i)) | 0
    second = (Math.imul(1_000_003, second) + content.charCodeAt(i)) | 0
  }
  return `${first}/${second}/${content.length}`
}

/** The submission of this content: the same one again if it may be stored already, else a new one. */
export function submissionOf(address: string, data: object | string): Submission {
  // The position wavers between two tries and says nothing about what is stored.
  const wavering = { gps: undefined }
  const content =
    typeof data === 'string'
      ? replaceFields(data, wavering)
      : JSON.stringify({ ...data, ...wavering })
  const mark = markOf(content)
  const known = [...open].find((each) => each.address === address && each.content === mark)
  return known ?? new Submission(address, mark)
}

/** Other content that was sent to the same address and may be stored, unbeknown to the user. */
export const doubtfulBefore = ({ address, content }: Submission): Submission[] =>
  [...open].filter((each) => each.address === address && each.content !== content && !each.isTold)

/** The user has done with an address: what is sent there from now on is new, be it the same once more. */
export function settle(address: string): void {
  for (const each of open) if (each.address === address) each.store()
}

/** Whether something of this page may be stored although no answer came. */
export const mayBeStored = (): boolean => [...open].some(({ state }) => state === 'doubtful')
