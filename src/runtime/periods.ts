// How long it is from one date to another. Few screens ask, so it is no part of what all of them load.
import { format, toDate } from './values'

/** Whole days between two days ("yyyy-MM-dd"), whichever comes first. */
export const dateDiff = (a: string, b: string): number =>
  Math.floor(Math.abs(Date.parse(a) - Date.parse(b)) / 86_400_000)

/** The months from one date to another as "yyyy-MM", both included. */
export function getMonthBetween(start: Date | string, end: Date | string): string[] {
  const [first, last] = [toDate(start), toDate(end)]
  const months: string[] = []
  for (
    const month = new Date(first.getFullYear(), first.getMonth());
    month <= last;
    month.setMonth(month.getMonth() + 1)
  ) {
    months.push(format(month, 'yyyy-MM'))
  }
  return months
}
