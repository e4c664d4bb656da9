// A customer with the terms agreed with it: its form, and its view with the ways to all that is kept of it.
export { type Customer, customerFields, customerIn, withoutTerms } from './customerFields'
export { showCustomer } from './customerView'
