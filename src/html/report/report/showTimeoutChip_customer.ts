// The older address of the same report.
import { timeoutReport } from '#business/chipReports/timeouts'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => timeoutReport({ isCustomer: true }) })
