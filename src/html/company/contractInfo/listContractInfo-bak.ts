// All contracts of a washing company in one list.
import { deskContracts } from '#business/contracts/list'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => deskContracts() })
