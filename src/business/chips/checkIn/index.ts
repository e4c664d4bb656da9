// Checking in packs of clean linen, and what other screens about clean linen do in the same way.
export { checkIn, dispatchLink } from './checkIn'
export { MixedPack, readCleanLinen } from './mixedPack'
