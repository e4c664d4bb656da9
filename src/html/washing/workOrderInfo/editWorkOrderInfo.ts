// A work order that was written by hand is corrected.
import { CorrectionForm } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(new CorrectionForm())
