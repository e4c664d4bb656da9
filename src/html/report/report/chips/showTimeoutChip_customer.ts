// What a customer keeps too long, as it sees it itself.
import { timeoutReport } from '#business/chipReports/timeouts'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => timeoutReport({ isCustomer: true }) })
