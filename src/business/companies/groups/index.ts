// How a company sorts its customers: by the business unit that serves them, and in groups.
export { businessUnitFields } from './businessUnit'
export { customerGroupFields } from './customerGroup'
