// Putting packs together for a customer: one screen for all kinds of orders, and the pieces that they differ in.

export { Packing } from './packing'
export {
  fullColumns,
  kindsOf,
  linesOf,
  type PackRow,
  shortColumns,
} from './packRows'
export type { AfterSave, PackEvents, PackedOrder, PackSource } from './packSource'
export { ReadPacks, readTip } from './readPacks'
export { showRoomSales } from './roomSales'
export { slipPrinting } from './slips'
