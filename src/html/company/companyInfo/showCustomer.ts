// A customer, as its washing company's office sees it.
import { showCustomer } from '#business/companies/customerRecord'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => showCustomer('office') })
