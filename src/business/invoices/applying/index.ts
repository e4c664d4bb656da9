// Asking for an invoice: to whom it is made out, and for which bill.
export { applicationForm } from './applicationForm'
export { buyerEntries } from './buyerEntries'
