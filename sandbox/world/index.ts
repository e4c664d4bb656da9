// The sample world that the stand-in server answers from: invented, the same at each start, with dates around today.
import { Chance } from './chance'
import { type Linen, makeLinen } from './linen'
import { type Money, makeMoney } from './money'
import { addManyCustomers, makePeople, type People } from './people'
import { makeTalk, type Talk } from './talk'
import { makeWork, type Work } from './work'

export interface WorldOptions {
  /** Gives the washing company this many further customers. */
  manyCustomers?: number
}

export interface World extends People, Linen, Work, Talk, Money {
  calendar: Calendar
}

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

  /** "2024-05-31 08:30:00". Who tries the world at night finds this morning's work done, and nothing from later than now. */
  time(daysAgo: number, time: string): string {
    const asked = `${this.day(daysAgo)} ${time}`
    return asked < this.now ? asked : this.now
  }
}

function format(date: Date): string {
  const two = (value: number) => String(value).padStart(2, '0')
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}

/** The present moment, for what is saved now. */
export const now = () => format(new Date())

export function makeWorld({ manyCustomers = 0 }: WorldOptions = {}): World {
  const calendar = new Calendar(new Date())
  // Each part has a chance of its own, so that a change in one leaves the others as they were.
  const people = makePeople(calendar, new Chance(1))
  const linen = makeLinen(people, new Chance(2))
  const work = makeWork(people, linen, calendar, new Chance(3))
  const talk = makeTalk(people, work, calendar)
  addManyCustomers(people, manyCustomers, new Chance(4))
  return { calendar, ...people, ...linen, ...work, ...talk, ...makeMoney() }
}
