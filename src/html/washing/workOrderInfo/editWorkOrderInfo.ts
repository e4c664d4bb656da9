// A work order that was written by hand is corrected.
import { correction } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(correction())
