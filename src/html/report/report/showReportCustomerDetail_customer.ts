// What a customer pays with one bill.
import { billedStatement } from '#business/statements/view'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: billedStatement })
