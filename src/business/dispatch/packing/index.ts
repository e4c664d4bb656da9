// Putting packs together for a customer: one screen for all kinds of orders, and the pieces that they differ in.

export { Packing, type PackingOptions } from './packing'
export { fullColumns, kindsOf, linesOf, type Pack, shortColumns } from './packRows'
export { ReadPacks, readTip } from './readPacks'
export { showRoomSales } from './roomSales'
export { printsSlips } from './slips'
