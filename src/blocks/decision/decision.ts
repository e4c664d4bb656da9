// Nobody decides about what they haven't seen. Whoever approves, ships, pays or deletes does it by what the screen says:
// that is loaded again with the decision. If it has changed, it is shown and named, and the next tap decides.
//
// | who decides                 | hands `save` as `isAsSeen`  | what counts as news           | if it is gone              |
// | --------------------------- | --------------------------- | ----------------------------- | -------------------------- |
// | in a list                   | `list.asSeen(record)`       | its `decidedBy`               | its row goes, too          |
// | in a view of a record       | `view.isAsSeen`             | its fields and `decidedBy`    | the way leads back         |
// | by a form's save button     | nothing: it looks by itself | its fields and `alsoSeen`     | the form says so           |
// | by another button there     | what comes with the tap     | the same                      | the same                   |
// | on a screen of its own kind | `asSeen(…)`, see below      | what its `DecidedBy` gives    | its `reload` runs          |
// | about money that has come   | nothing: `manualPayment`    | what is owed, what was booked | its sheet says so          |
//
//   const showAgain = () => loadAgain(url, { id }, ({ data }) => ({ now: show(data) }), reload)
//   save({ …, isAsSeen: asSeen(() => [shown], countedLines, showAgain) })
import { alert, showProgress } from '#kit'
import {
  comma,
  distinct,
  fact,
  type IsAsSeen,
  lastingPart,
  partOfSave,
  rememberLook,
  t,
  tellNewsFromHere,
} from '#runtime'

/**
 * As the screen names it. Labels can come several times, like the names of products. Where the value itself says little,
 * like the address of a picture, `change` says in words what it has come to.
 */
export type Basis = [label: string, value: unknown, change?: string][]

/**
 * What somebody decides by. Where a fact stands matters after a try that got no answer. Ask of each: can the decision itself
 * change it? If not, it is `content`, and always told. If so, it is `progress`: the try may have done it, so the server
 * answers for it, unless `isOthers` says that it can't have been the try.
 */
export interface Seen {
  /** Names the record where it is one of several. */
  name?: string
  /** What is decided about: counts, sums, whose it is. */
  content: Basis
  /** How far it is: its state, what is still to be sent or paid. */
  progress?: Basis
}

export type DecidedBy<T> = (record: T) => Seen

/** What has become of a record that is looked at again. */
export type Found<T> = ({ now: T } | Over) & {
  /**
   * The user's own try can't have brought it there: somebody else has decided, too, or otherwise. Ask what that try would
   * leave, like a record that is gone, or as many pieces as it hasn't counted: anything else is others' doing. The server
   * may let the later one overrule the first, so this is told even after a try without an answer.
   */
  isOthers?: boolean
  /** Shows how things stand, once the user has read what has changed. After an own try there is nothing to read. */
  end?: () => unknown
}

interface Over {
  /** Why nobody can decide about it any more, if that is known. */
  over: string
  /** The server doesn't show it, and `over` is all that it says: it may only be busy. */
  isRefused?: true
}

/** Lines of one name can come in another order. */
const inOne = (values: unknown[]): string =>
  values
    .map(lastingPart)
    .filter(Boolean)
    .sort((one, other) => one.localeCompare(other, undefined, { numeric: true }))
    .join(comma('、'))

/** What the second says otherwise than the first. */
export function newsBetween(before: Basis = [], now: Basis = []): string[] {
  return distinct([...before, ...now].map(([label]) => label)).flatMap((label) => {
    const [was, is] = [before, now].map((basis) => basis.filter(([each]) => each === label))
    const [former, latter] = [was, is].map((facts) => inOne(facts!.map(([, value]) => value)))
    if (former === latter) return []
    const none = t('record.txtNone')
    const change = [...is!, ...was!].some((fact) => fact.length > 2)
    if (change) return fact(label, inOne(is!.map(([, , words]) => words)) || none)
    return `${label} ${former || none} → ${latter || none}`
  })
}

/** More than that nobody reads in a message. */
const mostNews = 8

/** Lines that say the same are one. */
function folded(news: string[]): string[] {
  const lines = distinct(news).map((line) => {
    const count = news.filter((each) => each === line).length
    return count > 1 ? `${line} × ${count}` : line
  })
  const more = lines.length - mostNews
  return more > 1 ? [...lines.slice(0, mostNews), t('decision.txtMore', { count: more })] : lines
}

/** What the user is told of one record, and whether somebody else must have done it. */
function newsOf<T>({ name, content, progress }: Seen, found: Found<T>, by: DecidedBy<T>) {
  const { isOthers = false } = found
  if ('over' in found) return { told: [found.over || t('decision.txtGone', { name })], isOthers }
  const now = by(found.now)
  const changes = newsBetween(content, now.content)
  const steps = newsBetween(progress, now.progress)
  const told = [...changes, ...steps]
  return {
    told: name && told.length ? [fact(name, told.join(comma()))] : told,
    isOthers: changes.length > 0 || (isOthers && steps.length > 0),
  }
}

/**
 * For a `save` that decides about these records. `showAgain` loads them again and tells what has become of each; nothing
 * when it can't: then the server decides. It shows them, too: at once, or as their `end`.
 */
export const asSeen =
  <T extends object>(
    records: () => T[],
    by: DecidedBy<T>,
    showAgain: () => Promise<Found<T>[] | undefined>,
  ): IsAsSeen =>
  async (wasTried) => {
    const before = records().map(by)
    // Nobody has seen anything.
    if (!before.length) return false
    const found = await showProgress(partOfSave(showAgain()))
    if (!found) return true
    const news = before.map((seen, index) => newsOf(seen, found[index]!, by))
    const isOtherwise = news.some(({ told }) => told.length)
    const isNews = wasTried ? news.some(({ isOthers }) => isOthers) : isOtherwise
    // Changed by others, or as far as it was shown: nothing is left of an earlier try, whatever the server remembers of it.
    const isAsFar = before.every(({ progress }) => progress?.length)
    if (isNews || (isAsFar && !isOtherwise)) rememberLook()
    if (!isNews) return true
    // The screens behind show it, too, or count it.
    tellNewsFromHere()
    const lines = folded(news.flatMap(({ told }) => told))
    const isRefused = found.every((each) => 'over' in each && each.isRefused)
    await alert(isRefused ? lines : [t('decision.msgChanged'), ...lines])
    // Whoever taps again at once is otherwise told the same.
    for (const end of distinct(found.map((each) => each.end))) await end?.()
    return false
  }
