// A contract that was sent for signing is taken back.
export { revocation } from './revocation'
