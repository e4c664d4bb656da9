import { format } from '#runtime'

/** The days between which a rental holds: three years from today on. What begins on a leap day ends in February, too. */
export function threeYears(today = new Date()): { startDate: string; endDate: string } {
  const [year, month] = [today.getFullYear() + 3, today.getMonth()]
  const lastOfMonth = new Date(year, month + 1, 0).getDate()
  const end = new Date(year, month, Math.min(today.getDate(), lastOfMonth))
  return { startDate: format(today, 'yyyy-MM-dd'), endDate: format(end, 'yyyy-MM-dd') }
}
