// Changes which customer a claimed hotel is.
import { claimForm } from '#business/bookings/claims'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: claimForm })
