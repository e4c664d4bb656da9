// What the forms of companies and of customers share.
export { addressFields, contactFields, forCompanies } from './shared'
