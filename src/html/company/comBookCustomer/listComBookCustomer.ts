// Prospects, as distributors have filed them.
import { filedProspects } from '#business/companies/prospects'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void filedProspects('loadComBookCustomerList') })
