// Takes somebody on at a customer; customers and makers keep their own staff here, too.
import { addMember } from '#business/staff/forms'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => addMember('customer') })
