/*
 * Hands the page to the shared stock check screen once it is ready.
 */
import { showStockCheck } from '#business/storages/stockChecks'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: showStockCheck })
