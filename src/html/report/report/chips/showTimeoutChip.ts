// What customers keep too long.
import { timeoutReport } from '#business/chipReports/timeouts'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => timeoutReport() })
