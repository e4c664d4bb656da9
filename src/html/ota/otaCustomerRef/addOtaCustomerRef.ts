// Claims a hotel of the booking platform as a customer.
import { newClaimForm } from '#business/bookings/claims'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: newClaimForm })
