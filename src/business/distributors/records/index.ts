// The fields of a registration, for those who look at it.
export { registrationFields } from './registration'
