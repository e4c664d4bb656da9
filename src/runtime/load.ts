// Asking the server for what a screen shows or goes on with. Whoever asks has no failures to handle:
// nothing comes back then, and the user has been told.
import { alert, nothing, render, stateBox } from '#kit'
import { type Answer, ajax, isOk } from './ajax'
import { tellNewsFromHere } from './changes'
import { loginExpired, whenEndIsRead } from './endLogin'
import { parseServerJson } from './serverJson'
import { t } from './texts'

type Fields = Record<string, unknown>

/** What a list call answers: a page of records, or a plain list that is all there is. */
export interface ListPage<T = Fields> {
  entities?: T[] | null
  entityCount?: number | string
  pageCount?: number | string
}

/** The records of a list call's `data`; an absent list is an empty one. */
export const rowsOf = <T>(data: ListPage<T> | T[] | null | undefined): T[] =>
  (Array.isArray(data) ? data : data?.entities) ?? []

/** The records that some calls answer as a text within a record; of one that can't be read there are none. */
export function rowsInText<T>(json = ''): T[] {
  try {
    const rows = parseServerJson(json)
    return Array.isArray(rows) ? rows : []
  } catch {
    return []
  }
}

/** The one record that was asked for. Where there is none, some servers answer an empty one. */
export const recordIn = <T extends object>({ data }: Answer<T | undefined>): T | undefined =>
  data && Object.keys(data).length ? data : undefined

/** Why the server refused; it names some of its texts by their key. */
export const refusal = ({ message }: Answer): string => t(message || 'common.msgRefused')

export interface LoadOptions {
  /** `get` unless told otherwise. */
  type?: string
  /** Tells why the server refused; an alert unless told otherwise. */
  tell?: (message: string) => unknown
}

/** The answer of a success. Otherwise nothing comes back, and the user has been told why. */
// biome-ignore lint/suspicious/noExplicitAny: as in ajax
export async function load<T = any>(
  url: string,
  data?: object,
  { type, tell = alert }: LoadOptions = {},
): Promise<Answer<T> | undefined> {
  const answer = await ajax<T>({ url, data, type })
  if (!answer || isOk(answer)) return answer
  await tell(refusal(answer))
  return undefined
}

export interface QuietOptions {
  type?: string
  /** A refusal is an answer like any other. */
  takesRefusals?: boolean
  /** What stands before the reason why no answer came. */
  failure?: string
}

/** For whoever shows a failure where the result would stand: gives the answer, or what went wrong. */
// biome-ignore lint/suspicious/noExplicitAny: as in ajax
export async function requestQuietly<T = any>(
  url: string,
  data: object,
  { type, takesRefusals, failure }: QuietOptions = {},
): Promise<Answer<T> | string> {
  let told = ''
  const answer = await ajax<T>({
    url,
    data,
    type,
    failure,
    tellFailure: (message) => {
      told = message
    },
  })
  if (!answer) {
    // Without a failure of its own the login has ended.
    if (!told) await whenEndIsRead()
    return told || loginExpired()
  }
  return takesRefusals || isOk(answer) ? answer : refusal(answer)
}

/**
 * The answer to what a screen asks by the way and can do without. Nothing comes back where the server refuses or says
 * nothing: nobody is told, and whoever may not ask it stays signed in.
 */
// biome-ignore lint/suspicious/noExplicitAny: as in ajax
export async function askAside<T = any>(
  url: string,
  data: object = {},
  { type, takesRefusals }: Omit<QuietOptions, 'failure'> = {},
): Promise<Answer<T> | undefined> {
  const answer = await ajax<T>({ url, data, type, isAside: true, tellFailure: () => undefined })
  return takesRefusals || isOk(answer) ? answer : undefined
}

export type Tell = (message: string, isGone: boolean) => unknown
const inAlert: Tell = (message) => alert(message)

/** The last load into each box: the answers of earlier ones come too late. */
const loads = new WeakMap<HTMLElement, number>()

const isBlank = (box: HTMLElement): boolean => !box.querySelector(':scope > :not(.state-box)')

/**
 * The answer with the one record that `box` is about to show. While the box shows nothing yet, it says that the record
 * is on its way, or why there is none, with a button that runs `again`. What it shows already stays until it is drawn
 * anew; `tell` then says what went wrong, in an alert unless told otherwise, and hears whether the server has no such
 * record any more. An absent record is a failure.
 */
export const loadRecord = <T extends object>(
  box: HTMLElement,
  url: string,
  data: object,
  again: () => unknown,
  tell = inAlert,
): Promise<Answer<T> | undefined> =>
  loadInto<T>(box, url, data, again, tell, (answer) => isOk(answer) && !!recordIn(answer))

/** The same where there may be none yet, which some servers say by a refusal: nothing stands in the answer then. */
export const loadPossibleRecord = <T extends object>(
  box: HTMLElement,
  url: string,
  data: object,
  again: () => unknown,
): Promise<Answer<T> | undefined> => loadInto<T>(box, url, data, again, inAlert, () => true)

/** The same for a list that comes all at once; an absent one is empty. */
export const loadList = <T>(
  box: HTMLElement,
  url: string,
  data: object,
  again: () => unknown,
): Promise<Answer<ListPage<T> | T[] | null> | undefined> =>
  loadInto(box, url, data, again, inAlert, isOk)

async function loadInto<T>(
  box: HTMLElement,
  url: string,
  data: object,
  again: () => unknown,
  tell: Tell,
  isThere: (answer: Answer<T>) => boolean,
): Promise<Answer<T> | undefined> {
  const load = (loads.get(box) ?? 0) + 1
  loads.set(box, load)
  if (isBlank(box)) render(stateBox('loading'), box)
  const answer = await requestQuietly<T>(url, data, { takesRefusals: true })
  if (load !== loads.get(box)) return undefined
  const tellFailure = (why: string, isGone = false) =>
    isBlank(box) ? render(stateBox('failed', why, again), box) : tell(why, isGone)
  if (typeof answer === 'string') {
    await tellFailure(answer)
    return undefined
  }
  if (isThere(answer)) {
    if (isBlank(box)) render(nothing, box)
    return answer
  }
  // The list that has led here is as old as what it has promised.
  tellNewsFromHere()
  await tellFailure(isOk(answer) ? t('common.msgNoRecord') : refusal(answer), true)
  return undefined
}
