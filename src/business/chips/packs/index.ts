// Packs of clean linen that wait to be dispatched.
export { LastSent, Refused, type SentAt } from './lastSent'
export { findPacks } from './packs'
