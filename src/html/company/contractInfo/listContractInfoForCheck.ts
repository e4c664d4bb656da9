// The contracts that a washing company has to review.
import { deskContracts } from '#business/contracts/list'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => deskContracts({ contractState: 4 }) })
