// Rates with a colour that warns.
export { rated } from './rates'
