// Changes what somebody is in the company, and lets in who has asked to join.
import { editMember } from '#business/staff/forms'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => editMember('own') })
