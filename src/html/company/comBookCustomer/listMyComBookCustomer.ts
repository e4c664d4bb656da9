// The prospects that the signed-in distributor has filed.
import { filedProspects } from '#business/companies/prospects'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void filedProspects('loadMyComBookCustomerList') })
