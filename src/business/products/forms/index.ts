// The forms of single products.
export { companyProductFields, customerProductFields } from './fields'
