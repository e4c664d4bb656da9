// Nobody decides about what they haven't seen. Whoever approves, ships, pays or deletes does it by what the screen says:
// that is loaded again with the decision. If it has changed, it is shown and named, and the next tap decides.
//
//   save({ …, isAsSeen: () => isAsSeen([order], (order) => [[t('…lblQty'), order.totalQty]], look) })
//
// Lists and views of records do the looking themselves: `save({ …, isAsSeen: view.isAsSeen })`
import { alert, showProgress } from '#kit'
import {
  type Answer,
  isOk,
  newsIn,
  partOfSave,
  refusal,
  requestQuietly,
  type Texts,
  t,
  tellNewsFromHere,
  unedited,
} from '#runtime'

/** As the screen names it; where the value itself says little, like the address of a picture, with other words for it. */
type Basis = [label: string, value: unknown, inWords?: string]

/** What somebody decides by. Labels can come several times, like the names of products. */
export type DecidedBy<T> = (record: T) => Basis[]

const joined = (basis: Basis[], text: (each: Basis) => unknown): Texts => {
  const texts: Texts = {}
  for (const each of basis) {
    texts[each[0]] = [texts[each[0]], String(text(each) ?? '')].filter(Boolean).join('、')
  }
  return texts
}

/** What the second list says otherwise than the first. */
export function newsBetween(before: Basis[], now: Basis[]): string[] {
  const [was, is] = [before, now].map((basis) => joined(basis, ([, value]) => value))
  const words = joined(now, ([, value, inWords]) => inWords ?? value)
  return newsIn(unedited(was!), is!).map(
    (label) => `${label}：${words[label] || t('record.txtNone')}`,
  )
}

/**
 * Whether the records are still as the user has them in sight. `look` loads them again, shows them and gives them in the
 * same order; for one that is gone a text can say why. Nothing when it can't look, of which the user has been told.
 */
export async function isAsSeen<T extends object>(
  seen: T[],
  by: DecidedBy<T>,
  look: () => Promise<(T | string | undefined)[] | undefined>,
): Promise<boolean> {
  const before = seen.map(by)
  const now = await showProgress(partOfSave(look()))
  if (!now) return false
  const news = before.flatMap((facts, index) => {
    const record = now[index]
    if (typeof record === 'object') return newsBetween(facts, by(record))
    return record ?? `${facts[0]?.[0]}：${t('decision.txtGone')}`
  })
  if (!news.length) return true
  // The screens behind show it, too, or count it.
  tellNewsFromHere()
  await alert([t('decision.msgChanged'), ...news])
  return false
}

/**
 * The look at a single record. `show` draws it and gives what the user decides by; when the server has none any more,
 * `gone` runs, and the user reads why.
 */
export async function lookAt<T, Shown extends object>(
  url: string,
  data: object,
  show: (answer: Answer<T>) => Shown | string,
  gone?: () => unknown,
): Promise<[Shown | string] | undefined> {
  const answer = await requestQuietly<T>(url, data, { takesRefusals: true })
  if (typeof answer === 'string') {
    await alert(answer)
    return undefined
  }
  if (isOk(answer) && answer.data) return [show(answer)]
  gone?.()
  return [isOk(answer) ? t('common.msgNoRecord') : refusal(answer)]
}
