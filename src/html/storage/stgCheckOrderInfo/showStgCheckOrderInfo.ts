import { showStockCheck } from '#business/storages/checkView'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: showStockCheck })
