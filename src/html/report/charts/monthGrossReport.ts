// An older address of a customer's month, without a table of all departments.
import { monthOutput } from '#business/reports/monthFees'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: monthOutput })
