// What was washed for the user's own hotel in this month, and what it comes to.
import { ownFees } from '#business/reports/monthFees'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: ownFees })
