// What becomes of a person in a company: let in, stopped, let in again, deleted.
export { admit, isWaiting, stateCall, stateChange } from './membership'
