// What the platform grants a washing company: a credit line for its purchases, and features.
export { creditForm, creditTexts, features, type GrantedCompany, told } from './fields'
