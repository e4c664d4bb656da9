// The sample world that the stand-in server answers from: invented, the same at each start, with dates around today.
import { makeAdvertising } from './advertising'
import { makeBalances } from './balances'
import { makeBookings } from './bookings'
import { makeBooks } from './books'
import { Calendar } from './calendar'
import { Chance } from './chance'
import { makeComplaints } from './complaints'
import { makeDistributors } from './distributors'
import { makeSampleInvoices } from './invoices'
import { noInvoices } from './invoicing'
import { makeSampleTimeouts } from './keptLinen'
import { makeLinen } from './linen'
import { makeLogs } from './logs'
import { makeSalaries, sendAll } from './makeSalaries'
import { makeMerchants } from './merchants'
import { makeMoney } from './money'
import { noDeliveries } from './notes'
import { addManyCustomers, makePeople } from './people'
import { makeProspects } from './prospects'
import { makeQrCodes } from './qrCodes'
import { makeQuestions } from './questions'
import { makeReceipts } from './receipts'
import { noReclaims } from './reclaims'
import { makeRooms } from './rooms'
import { noSalaries } from './salaries'
import { makeSampleBills } from './sampleBills'
import { makeSampleContracts } from './sampleContracts'
import { makeSampleNotes } from './sampleNotes'
import { makeSampleStatements, wholeMonth } from './sampleStatements'
import { makeSampleShares } from './shares'
import { noStatements } from './statements'
import { makeStockChecks } from './stockChecks'
import { makeStoring } from './storing'
import { makeTalk } from './talk'
import { noTimeouts } from './timeouts'
import { makeTransfers } from './transfers'
import { makeWork } from './work'
import type { World } from './world'

export type { World } from './world'

export interface WorldOptions {
  /** Gives the washing company this many further customers. */
  manyCustomers?: number
}

/**
 * Parts are built in the order in which they need each other: people first, then linen, which
 * takes people, then storing and work, which take both. The results are spread into one flat
 * record, and only then do the makeSample functions run, since they need a whole world to read and
 * write.
 */
export function makeWorld({ manyCustomers = 0 }: WorldOptions = {}): World {
  // One calendar is shared by the parts that take dates, so all of them reckon from the same
  // moment.
  const calendar = new Calendar(new Date())
  // Each part has a chance of its own, so that a change in one leaves the others as they were.
  const people = makePeople(calendar, new Chance(1))
  const linen = makeLinen(people, new Chance(2))
  const storing = makeStoring(people, linen)
  const work = makeWork(people, linen, calendar, new Chance(3))
  const talk = { ...makeTalk(people, work, calendar), ...makeComplaints(people, calendar) }
  // Works on people in place; its result isn't used. By now makeLinen has walked the customers and
  // given them prices, so further customers get none there. customerProduct adds a price row when
  // one is first asked for.
  addManyCustomers(people, manyCustomers, new Chance(4))
  const receipts = makeReceipts(people, linen, calendar)
  const transfers = makeTransfers(people, { ...linen, ...receipts }, calendar)
  const stock = { ...receipts, ...transfers, ...makeStockChecks(people, linen, calendar) }
  const goods = { ...linen, ...stock, ...storing, ...makeQrCodes(linen, calendar) }
  const money = { ...makeMoney(), ...makeBalances(people, work, calendar) }
  const prospects = makeProspects(people, calendar)
  const distributors = makeDistributors(people, calendar)
  const rooms = makeRooms(people, linen, calendar)
  // Spreading copies references, so the tables here are the same objects that the parts above
  // hold. Where two parts share a key, the later one wins.
  const records = {
    ...people,
    ...prospects,
    ...distributors,
    ...rooms,
    ...goods,
    ...work,
    ...talk,
    ...money,
    ...makeBookings(people, calendar),
    ...makeAdvertising(people, calendar),
    ...makeBooks(people, calendar),
    ...makeLogs(people, calendar),
    ...makeMerchants(people, calendar),
    ...noDeliveries(),
    ...noStatements(),
    ...noSalaries(),
    ...noInvoices(),
    ...noTimeouts(),
    ...makeQuestions(people, calendar),
    ...noReclaims(),
  }
  const world = { calendar, ...records }
  makeSampleNotes(world)
  makeSampleContracts(world)
  makeSampleBills(world)
  makeSampleShares(world)
  makeSampleStatements(world)
  // makeSampleInvoices looks up paid bills in world.payables and counts on finding them, so it has
  // to come after whatever puts them there.
  makeSampleInvoices(world)
  // The inner call runs first: salaries are made from the world as it stands after bills and
  // statements, then handed to sendAll.
  sendAll(world, makeSalaries(world, world.cast.laundry.comId, wholeMonth(calendar.month(1))))
  // Counts the pieces that are with customers at this moment, so a step that moves linen belongs
  // before it.
  makeSampleTimeouts(world)
  return world
}
