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

interface Source<T> extends Pick<PagedListOptions<T>, 'url' | 'type'> {
  key: (record: T) => string | number
  onAnswer: (answer: Answer) => void
}

/**
 * Brings all rows of a list up to date in one call, without moving anything: each stays the object that others may hold.
 * Those that are gone leave the list. False when the server can't be asked, of which the user has been told.
 */
export async function bringUpToDate<T extends object>(
  list: PagedList<T>,
  { url, type, key, onAnswer }: Source<T>,
): Promise<boolean> {
  const { query, rows } = list
  const answer = await requestQuietly(
    url,
    { ...query, page: 1, pageSize: rows.length + newcomers },
    { type: typeof type === 'function' ? type(query) : type },
  )
  if (typeof answer === 'string') {
    await alert(answer)
    return false
  }
  onAnswer(answer)
  const now = new Map(rowsOf<T>(answer.data).map((row) => [key(row), row]))
  for (const row of rows) {
    const known = now.get(key(row))
    if (!known) list.remove(row)
    else {
      for (const name in row) delete row[name]
      Object.assign(row, known)
    }
  }
  list.redraw()
  return true
}
