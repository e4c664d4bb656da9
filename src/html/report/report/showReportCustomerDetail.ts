// What a customer owes for a month, as its washing company checks, corrects and sends it.
import { companyStatement } from '#business/statements/view'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: companyStatement })
