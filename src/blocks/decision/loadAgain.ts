// The look at a single record, on a screen of its own kind.
import { type Answer, askAside, isCode, isOk, refusal, t } from '#runtime'
import type { Found } from './decision'

/** Why the server doesn't show a record; nothing when it does. */
export const absence = (answer: Answer, isThere = Boolean(answer.data)): string | undefined => {
  if (!isOk(answer)) return refusal(answer)
  return isThere ? undefined : t('common.msgNoRecord')
}

/**
 * Loads a single record again; nothing comes back where the server doesn't tell. When there is none any more, `reload` then
 * shows how things stand, as after a save that was refused.
 */
export async function loadAgain<T, Shown>(
  url: string,
  data: object,
  show: (answer: Answer<T>) => Found<Shown>,
  reload: () => unknown,
  whyGone: (answer: Answer<T>) => string | undefined = absence,
): Promise<Found<Shown>[] | undefined> {
  const answer = await askAside<T>(url, data, { takesRefusals: true })
  // Some refusals say what has become of the record.
  if (!answer || isCode(answer.state, -1)) return undefined
  const over = whyGone(answer)
  return [over === undefined ? show(answer) : { over, isRefused: true, end: reload }]
}

/** Several such looks at once; nothing when one of them got no answer. */
export async function allLooks<T>(
  looks: Promise<Found<T>[] | undefined>[],
): Promise<Found<T>[] | undefined> {
  const found = (await Promise.all(looks)).flatMap((look) => look ?? [])
  return found.length < looks.length ? undefined : found
}
