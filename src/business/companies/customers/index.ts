// The customers of a company as lists show them, and what they are sorted by.
export { loadBusinessUnits, loadCustomerGroups } from './choices'
export { customerItem, customerList, isOwnCustomer, pinCustomer, stateButton } from './customerItem'
export { GroupedCustomers } from './groupedCustomers'
