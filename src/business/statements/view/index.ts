// One statement on a screen, for the washing company and for its customer.
export { billedStatement, companyStatement, singleStatement } from './screens'
