// A count as the platform reads it, of any company's customer.
import { showStockCheck } from '#business/storages/stockChecks'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady: () => showStockCheck({ isReadOnly: true }),
})
