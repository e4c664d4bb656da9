// What was washed for one customer in this month, and what it comes to.
import { customerFees } from '#business/reports/monthFees'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => customerFees() })
