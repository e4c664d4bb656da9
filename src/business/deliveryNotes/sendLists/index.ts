// Several delivery notes of one customer that are put before it as one.
export { sendListFields } from './sendListFields'
export { showSendListForm } from './sendListForm'
