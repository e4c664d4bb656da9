// A customer, as the salesperson sees it who looks after it.
import { showCustomer } from '#business/companies/customerRecord'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => showCustomer('sales') })
