// Counts of linen that customers had kept too long.
import type { RptCustomerChipTimeout } from '#business/chipReports/timeouts'
import { Table } from './table'

export interface Timeouts {
  chipTimeouts: Table<RptCustomerChipTimeout, 'id'>
}

export const noTimeouts = (): Timeouts => ({
  chipTimeouts: new Table<RptCustomerChipTimeout, 'id'>('id', 880001),
})
