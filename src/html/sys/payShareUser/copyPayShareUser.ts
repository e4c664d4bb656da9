// The platform files a distributor under a washing company, too.
import { copyForm } from '#business/distributors/form'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: copyForm })
