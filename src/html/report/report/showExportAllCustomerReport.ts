// Exports a customer's fees of any period; an older address.
import { exportForm } from '#business/reports/monthFees'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => exportForm('cusComId') })
