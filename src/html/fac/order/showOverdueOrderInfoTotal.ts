// What a laundry owes a maker and hasn't paid in time, to be paid one by one or together.
import { overdueView } from '#business/supplyOrders/overdue'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => overdueView({ withBalance: true }) })
