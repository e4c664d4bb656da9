// Whom a record concerns: the rows of a form for a customer and its department.
export { customerChoice } from './customerChoice'
