// Hotels that distributors have filed, and that may become a washing company's customers.
export { assign, lacksStaff } from './assigning'
export { filedProspects, prospectList } from './lists'
export { type ComBookCustomer, prospectFields } from './prospect'
