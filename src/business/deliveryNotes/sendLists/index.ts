// Several delivery notes of one customer that are put before it as one.
export { showSendListForm } from './sendListForm'
