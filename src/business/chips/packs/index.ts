// Packs of clean linen that wait to be dispatched.
export { LastSent } from './lastSent'
export { findPacks } from './packs'
