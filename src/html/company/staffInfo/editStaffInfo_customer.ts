// The same for the staff of a customer.
import { editMember } from '#business/staff/forms'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => editMember('customer') })
