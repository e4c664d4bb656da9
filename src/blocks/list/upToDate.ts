import { alert } from '#kit'
import {
  type Answer,
  type PagedList,
  type PagedListOptions,
  requestQuietly,
  rowsOf,
} from '#runtime'

/** So many new records may push those in sight further down before somebody looks again. */
const newcomers = 20

type Source<T> = Pick<PagedListOptions<T>, 'url' | 'type'> & {
  key: (record: T) => string | number
  onAnswer: (answer: Answer) => void
}

/**
 * Brings these records of a list up to date in one call, and all that stand above them, without moving anything: each
 * row stays the object that others may hold, and those that are gone leave the list. Gives the records in their order,
 * without those that are gone; nothing when the server can't be asked, of which the user has been told.
 */
export async function bringUpToDate<T extends object>(
  list: PagedList<T>,
  records: T[],
  { url, type, key, onAnswer }: Source<T>,
): Promise<(T | undefined)[] | undefined> {
  const { query } = list
  const keys = records.map(key)
  const places = list.rows.map((row, index) => (keys.includes(key(row)) ? index + 1 : 0))
  const rows = list.rows.slice(0, Math.max(0, ...places))
  const pageSize = Math.max(rows.length, records.length) + newcomers
  const answer = await requestQuietly(
    url,
    { ...query, page: 1, pageSize },
    { type: typeof type === 'function' ? type(query) : type },
  )
  if (typeof answer === 'string') {
    await alert(answer)
    return undefined
  }
  onAnswer(answer)
  const now = new Map(rowsOf<T>(answer.data).map((row) => [key(row), row]))
  for (const row of rows) {
    const known = now.get(key(row))
    if (!known) list.remove(row)
    else {
      for (const name in row) delete row[name]
      now.set(key(row), Object.assign(row, known))
    }
  }
  list.redraw()
  return keys.map((each) => now.get(each))
}
