// The platform corrects what a distributor has registered with.
import { editForm } from '#business/distributors/form'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: editForm })
