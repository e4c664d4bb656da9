// One statement: a department's for the washing company, to be signed and paid for the customer.
import { singleStatement } from '#business/statements/view'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: singleStatement })
