// The look at a single record, on a screen of its own kind.
import { alert } from '#kit'
import { type Answer, isOk, refusal, requestQuietly, t, tellNewsFromHere } from '#runtime'
import type { Found } from './decision'

/**
 * Loads a single record again. A refusal is told as the server says it: it may only be busy. So `reload` then shows how
 * things stand, as after a save that was refused.
 */
export async function loadAgain<T, Shown>(
  url: string,
  data: object,
  show: (answer: Answer<T>) => Found<Shown>,
  reload?: () => unknown,
  isThere = ({ data }: Answer<T>): boolean => Boolean(data),
): Promise<Found<Shown>[] | undefined> {
  const answer = await requestQuietly<T>(url, data, { takesRefusals: true })
  if (typeof answer === 'string') await alert(answer)
  else if (isOk(answer) && isThere(answer)) return [show(answer)]
  else {
    // The list that has led here is as old as what it has promised.
    tellNewsFromHere()
    await alert(isOk(answer) ? t('common.msgNoRecord') : refusal(answer))
    reload?.()
  }
  return undefined
}
