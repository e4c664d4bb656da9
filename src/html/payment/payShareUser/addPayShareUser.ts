// The signed-in person registers as a distributor.
import { registrationForm } from '#business/distributors/form'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: registrationForm })
