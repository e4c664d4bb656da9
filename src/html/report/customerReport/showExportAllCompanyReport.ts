// Exports a customer's fees of any period.
import { exportForm } from '#business/reports/monthFees'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => exportForm('comId') })
