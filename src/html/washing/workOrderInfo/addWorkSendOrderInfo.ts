/*
 * Calls `openSending` without options once the window is ready.
 */
import { openSending } from '#business/workOrders/sending'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => openSending() })
