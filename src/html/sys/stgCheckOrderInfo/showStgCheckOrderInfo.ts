import { showStockCheck } from '#business/storages/checkView'
import { initWindowReady } from '#runtime'

initWindowReady({
  forAdministrators: true,
  plusReady: () => showStockCheck({ isReadOnly: true }),
})
