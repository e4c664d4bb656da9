// A work order that was written by hand is corrected.
import { correction } from '#business/workOrders/form'
import { chipDeviceType, fireReloadListOnLeave, initWindowReady } from '#runtime'

if (chipDeviceType === 'A100') fireReloadListOnLeave()
initWindowReady(correction())
