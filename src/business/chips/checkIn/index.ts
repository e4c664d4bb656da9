// Checking in packs of clean linen, and what other screens about clean linen do in the same way.
export { checkIn, dispatchLink } from './checkIn'
export { Desk } from './desk'
export { MixedPack, readCleanLinen } from './mixedPack'
export { OnePack } from './onePack'
