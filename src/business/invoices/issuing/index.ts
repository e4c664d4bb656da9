// From an application to its invoice, and back: the forms in which one is issued or reversed, and what is seen of it.
export { approvalForm } from './approvalForm'
export { buyerForm } from './buyerForm'
export { customerView } from './customerView'
export { redForm } from './redForm'
