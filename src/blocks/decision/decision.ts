// Nobody decides about what they haven't seen. Whoever approves, ships, pays or deletes does it by what the screen says:
// that is loaded again with the decision. If it has changed, it is shown and named, and the next tap decides.
//
//   data: async () => ((await isAsSeen([order], facts, look)) ? { id } : undefined)
import type { Fact } from '#blocks/record'
import { alert, showProgress } from '#kit'
import { fireReloadList, newsIn, partOfSave, type Texts, t, unedited } from '#runtime'

/** What somebody decides by, in the words of the screen: `(order) => [[order.cusComName, order.totalQty]]` */
export type DecidedBy<T> = (record: T) => Fact[]

/** By their labels. Some come several times, like the names of products. */
function textsOf(facts: Fact[]): Texts {
  const texts: Texts = {}
  for (const [label, value] of facts) {
    texts[label] = [texts[label], String(value ?? '')].filter(Boolean).join('、')
  }
  return texts
}

/** What the second list says otherwise than the first, in words. */
export function newFacts(before: Fact[], now: Fact[]): string[] {
  const texts = textsOf(now)
  return newsIn(unedited(textsOf(before)), texts).map(
    (label) => `${label}：${texts[label] || t('record.txtNone')}`,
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
    if (typeof record === 'object') return newFacts(facts, by(record))
    return record ?? `${facts[0]?.[0]}：${t('decision.txtGone')}`
  })
  if (!news.length) return true
  // The screens behind show it, too, or count it.
  fireReloadList()
  await alert([t('decision.msgChanged'), ...news])
  return false
}
