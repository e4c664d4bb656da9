import { showStockCheck } from '#business/storages/stockChecks'
import { initWindowReady } from '#runtime'

initWindowReady({
  forAdministrators: true,
  plusReady: () => showStockCheck({ isReadOnly: true }),
})
