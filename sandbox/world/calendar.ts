// Days and moments in the form in which records carry them.

/** Dates and times as records carry them, told by how long ago they were. */
export class Calendar {
  private readonly now: string
  constructor(private readonly today: Date) {
    this.now = format(today)
  }

  /** "2024-05-31" */
  day(daysAgo = 0): string {
    const { today } = this
    return format(new Date(today.getFullYear(), today.getMonth(), today.getDate() - daysAgo)).slice(
      0,
      10,
    )
  }

  /** "2024-05", counted back from this month. */
  month(monthsAgo = 0): string {
    const { today } = this
    return format(new Date(today.getFullYear(), today.getMonth() - monthsAgo, 1)).slice(0, 7)
  }

  /** "2024-05-31 08:30:00". Who tries the world at night finds this morning's work done, and nothing from later than now. */
  time(daysAgo: number, time: string): string {
    const asked = `${this.day(daysAgo)} ${time}`
    return asked < this.now ? asked : this.now
  }
}

export function format(date: Date): string {
  const two = (value: number) => String(value).padStart(2, '0')
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}

/** The present moment, for what is saved now. */
export const now = () => format(new Date())

/** "2024-05" as people say it. */
export const monthName = (month: string) =>
  `${Number(month.slice(0, 4))}年${Number(month.slice(5))}月`

/** As rows have it that come straight from the database; their names tell them from records. */
export const inMilliseconds = (name: string, value: unknown): unknown =>
  /_(date|time)$/.test(name) && /^\d{4}-\d\d-\d\d/.test(String(value))
    ? new Date(String(value).replace(/-/g, '/')).getTime()
    : value
