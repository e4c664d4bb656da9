// What a company tells of itself: its registration, its profile and its bank account.
export { bankFields } from './bankFields'
export { companyFields } from './companyFields'
export { sampleAction } from './sample'
