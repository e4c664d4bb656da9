// Packs of clean linen: which there are, and what became of one, or of an order of them, that went out without an answer.
export { LastSent, Refused, type SentAt } from './lastSent'
export { findPacks } from './packs'
