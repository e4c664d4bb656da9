// Two dates that belong together: what choosing one of them means for the other.
import { format } from '#runtime'

/**
 * Calls that take both dates or none (`true`), and those of them that take one month (`'month'`), have the second date
 * filled in with the first.
 */
export type IsWhole = boolean | 'month'

/** The last day of the month in which a day lies. */
function monthEnd(day: string): string {
  const [year = 0, month = 0] = day.split('-').map(Number)
  return format(new Date(year, month, 0), 'yyyy-MM-dd')
}

/** What the other date becomes once the start (0) or the end (1) has been chosen, or cleared. */
export function otherDate(date: string, index: 0 | 1, other: string, isWhole?: IsWhole): string {
  if (!date) return isWhole ? '' : other
  const restOfMonth = index ? `${date.slice(0, 8)}01` : monthEnd(date)
  if (other) {
    const isInMonth = other.startsWith(date.slice(0, 7))
    // Whoever looked at the wrong month chooses one date, not three.
    return (isWhole === 'month' ? isInMonth : index || date <= other) ? other : restOfMonth
  }
  if (isWhole === 'month') return restOfMonth
  const today = format(new Date(), 'yyyy-MM-dd')
  return isWhole ? (!index && date < today ? today : date) : ''
}
