// The sample world that the stand-in server answers from: invented, the same at each start, with dates around today.
import { Calendar } from './calendar'
import { Chance } from './chance'
import { type Linen, makeLinen } from './linen'
import { type Money, makeMoney } from './money'
import { addManyCustomers, makePeople, type People } from './people'
import { makeQrCodes, type QrCodes } from './qrCodes'
import { makeReceipts, type Receipts } from './receipts'
import { makeStoring, type Storing } from './storing'
import { makeTalk, type Talk } from './talk'
import { makeWork, type Work } from './work'

export interface WorldOptions {
  /** Gives the washing company this many further customers. */
  manyCustomers?: number
}

export interface World extends People, Linen, Receipts, QrCodes, Storing, Work, Talk, Money {
  calendar: Calendar
}

export function makeWorld({ manyCustomers = 0 }: WorldOptions = {}): World {
  const calendar = new Calendar(new Date())
  // Each part has a chance of its own, so that a change in one leaves the others as they were.
  const people = makePeople(calendar, new Chance(1))
  const linen = makeLinen(people, new Chance(2))
  const storing = makeStoring(people, linen, calendar)
  const work = makeWork(people, linen, calendar, new Chance(3))
  const talk = makeTalk(people, work, calendar)
  addManyCustomers(people, manyCustomers, new Chance(4))
  const receipts = makeReceipts(people, linen, calendar)
  const goods = { ...linen, ...receipts, ...storing, ...makeQrCodes(linen, calendar) }
  return { calendar, ...people, ...goods, ...work, ...talk, ...makeMoney() }
}
