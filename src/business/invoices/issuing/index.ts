// From an application to its invoice, and back: the forms in which one is issued or reversed, and what is seen of it.
export { customerView } from './customerView'
export { issueForm } from './issueForm'
export { redForm } from './redForm'
