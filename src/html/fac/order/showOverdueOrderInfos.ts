// The older address of what a laundry owes a maker, without the balance.
import { overdueView } from '#business/supplyOrders/overdue'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => overdueView({ withBalance: false }) })
