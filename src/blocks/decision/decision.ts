// A save simply goes out, and the server decides. Only where somebody agrees to counts or money that others may have
// corrected meanwhile, the screen looks once more before: what has changed is named then, and the next tap agrees to that.
//
//   save({ …, isAsSeen: asSeen(() => linenFacts(order), showAgain) })
//
// Lists, views and forms make it from their option `agreedTo`.
import { alert, showProgress } from '#kit'
import { comma, distinct, type IsAsSeen, mayBeStored, partOfSave, t } from '#runtime'

/**
 * What people have entered, as the screen names it; never how far a record is. Labels can come several times, like the names
 * of products.
 */
export type Facts = [label: string, value: unknown][]

/** Lines of one name can come in another order. */
const inOne = (values: unknown[]): string =>
  values
    .map((value) => String(value ?? ''))
    .filter(Boolean)
    .sort((one, other) => one.localeCompare(other, undefined, { numeric: true }))
    .join(comma('、'))

/** What the second say otherwise than the first. */
export const newsBetween = (before: Facts, now: Facts): string[] =>
  distinct([...before, ...now].map(([label]) => label)).flatMap((label) => {
    const [was, is] = [before, now].map((facts) =>
      inOne(facts.filter(([each]) => each === label).map(([, value]) => value)),
    )
    const none = t('record.txtNone')
    return was === is ? [] : `${label} ${was || none} → ${is || none}`
  })

/** More than that nobody reads in a message. */
const mostNews = 8

/** Whether these are still the facts; otherwise the user reads what has changed. */
export async function areSame(before: Facts, now: Facts): Promise<boolean> {
  const news = newsBetween(before, now)
  if (!news.length) return true
  const more = news.length - mostNews
  const lines = more > 1 ? news.slice(0, mostNews) : news
  if (more > 1) lines.push(t('decision.txtMore', { count: more }))
  // It may be one's own doing.
  if (mayBeStored()) lines.push(t('save.msgMayBeStored'))
  await alert([t('decision.msgChanged'), ...lines])
  return false
}

/**
 * For a `save`. `facts` tells what the screen shows; `showAgain` loads that again and shows it. Where the server doesn't tell,
 * it stays as it is, and nobody is stopped.
 */
export const asSeen =
  (facts: () => Facts, showAgain: () => Promise<unknown>): IsAsSeen =>
  async () => {
    const before = facts()
    await showProgress(partOfSave(showAgain()))
    return areSame(before, facts())
  }
