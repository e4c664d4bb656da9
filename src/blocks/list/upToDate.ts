import {
  type Answer,
  askAside,
  type ListPage,
  type PagedList,
  type PagedListOptions,
  rowsOf,
} from '#runtime'

type Source<T> = Pick<PagedListOptions<T>, 'url' | 'type' | 'pageSize'> & {
  key: (record: T) => unknown
  onAnswer: (answer: Answer) => void
}

/** So many others may come or go around a row before its page is no longer where it was. */
const near = 3
/** The same while the server is being asked for all rows down to it. */
const newcomers = 20

/** The page around these places, counted from 0. */
function pageAround(first: number, last: number): { page: number; pageSize: number } {
  for (let pageSize = 20; ; pageSize += 10) {
    const page = Math.floor(first / pageSize)
    const [above, below] = [first - page * pageSize, (page + 1) * pageSize - last]
    if ((!page || above >= near) && below > near) return { page: page + 1, pageSize }
  }
}

function renew<T extends object>(record: T, now: T): T {
  for (const name in record) delete record[name]
  return Object.assign(record, now)
}

/**
 * Brings these records of a list up to date, and what is answered with them, without moving anything. Each stays the object
 * that a sheet may hold, also where the list has loaded again since and has others. Those that aren't where they were are
 * looked for among all down to there, and leave the list if they are gone. Gives the records in their order, without those
 * that are gone; nothing when the server doesn't tell.
 */
export async function bringUpToDate<T extends object>(
  list: PagedList<T>,
  records: T[],
  { url, type, pageSize, key, onAnswer }: Source<T>,
): Promise<(T | undefined)[] | undefined> {
  const { query } = list
  const keys = records.map(key)
  const places = list.rows.flatMap((row, place) => (keys.includes(key(row)) ? place : []))
  const last = Math.max(0, ...places)
  const now = new Map<unknown, T>()
  let total = list.entityCount

  const ask = async (asked: { page: number; pageSize: number }) => {
    const answer = await askAside<ListPage<T> | T[]>(
      url,
      { ...query, ...asked },
      { type: typeof type === 'function' ? type(query) : type },
    )
    if (!answer) return undefined
    onAnswer(answer)
    const rows = rowsOf<T>(answer.data)
    for (const row of rows) now.set(key(row), row)
    total = Number({ ...(answer.data as ListPage<T>) }.entityCount ?? now.size)
    return rows
  }
  const isMissing = () => keys.some((each) => !now.has(each))
  /** Whether the first rows of all go on behind where the records would be: what has come since stands before the others. */
  const reachThem = (rows: T[]) => {
    const shown = list.rows.map(key)
    const found = rows.map((row) => shown.indexOf(key(row)))
    const end = found.at(-1)!
    return rows.length >= total || (end < 0 ? found.some((place) => place >= 0) : end > last)
  }

  const isWhole = pageSize === -1
  const around = isWhole ? { page: 1, pageSize } : pageAround(Math.min(last, ...places), last)
  if (!(await ask(around))) return undefined
  let isSeen = isWhole
  if (!isWhole && isMissing()) {
    const added = Math.max(0, total - list.begunWith)
    const first = await ask({ page: 1, pageSize: last + 1 + added + newcomers })
    if (!first) return undefined
    // More have come than the total tells when others have gone. Only then is it worth the wait for all there are.
    const isFurther = isMissing() && !reachThem(first)
    if (isFurther && !(await ask({ page: 1, pageSize: total + newcomers }))) return undefined
    isSeen = true
  }
  for (const row of isWhole ? list.rows : list.rows.slice(0, last + 1)) {
    if (now.has(key(row))) renew(row, now.get(key(row))!)
    else if (isSeen) list.remove(row)
  }
  list.recount(total)
  return records.map((record, index) => {
    const known = now.get(keys[index])
    return known && renew(record, known)
  })
}
