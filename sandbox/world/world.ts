// All that the sample world consists of. What makes it is in `index.ts`.
import type { Advertising } from './advertising'
import type { Balances } from './balances'
import type { Bookings } from './bookings'
import type { Books } from './books'
import type { Calendar } from './calendar'
import type { Complaints } from './complaints'
import type { Distributors } from './distributors'
import type { Invoicing } from './invoicing'
import type { Linen } from './linen'
import type { Logs } from './logs'
import type { Merchants } from './merchants'
import type { Money } from './money'
import type { Delivering } from './notes'
import type { People } from './people'
import type { Prospects } from './prospects'
import type { QrCodes } from './qrCodes'
import type { Questions } from './questions'
import type { Receipts } from './receipts'
import type { Reclaims } from './reclaims'
import type { Rooms } from './rooms'
import type { Salaries } from './salaries'
import type { Statements } from './statements'
import type { StockChecks } from './stockChecks'
import type { Storing } from './storing'
import type { Talk } from './talk'
import type { Timeouts } from './timeouts'
import type { Transfers } from './transfers'
import type { Work } from './work'

/**
 * The parts lie side by side in one flat object, so a function can ask for just those it needs:
 * `sendOut` takes linen and receipts, `planTransfer` only transfers, and a whole world suits both.
 * Two parts can't declare the same member with different types. A new table needs a range of ids
 * of its own, as transfers count from 1401 and timeouts from 880001, because a test compares the
 * ids of nearly all tables.
 */
export interface World
  extends People,
    Linen,
    Receipts,
    Reclaims,
    QrCodes,
    Storing,
    Transfers,
    StockChecks,
    Work,
    Talk,
    Advertising,
    Logs,
    Complaints,
    Questions,
    Rooms,
    Money,
    Balances,
    Bookings,
    Books,
    Merchants,
    Invoicing,
    Prospects,
    Distributors,
    Delivering,
    Salaries,
    Statements,
    Timeouts {
  /**
   * Turns a number of days ago and a time of day into the time of a record.
   */
  calendar: Calendar
}
