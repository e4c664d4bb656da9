// Packs of clean linen that wait to be dispatched.
export { findPacks } from './packs'
