// The customers of a company as lists show them, and what they are sorted by.
export { loadBusinessUnits, loadCustomerGroups } from './choices'
export { customerList, customerRow, isOwnCustomer, pinCustomer, stateButton } from './customerRow'
export { GroupedCustomers } from './groupedCustomers'
