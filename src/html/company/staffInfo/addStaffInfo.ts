// Takes somebody on.
import { addMember } from '#business/staff/forms'
import { initWindowReady } from '#runtime'

// "own" sets this page apart from the customer's, which calls the same function with "customer".
initWindowReady({ plusReady: () => addMember('own') })
