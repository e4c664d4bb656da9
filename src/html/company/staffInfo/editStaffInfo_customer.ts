// Changes what somebody is in the company of a customer.
import { editMember } from '#business/staff/forms'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => editMember('customer') })
