// The older address of the same statement.
import { companyStatement } from '#business/statements/view'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: companyStatement })
