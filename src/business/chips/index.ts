// Single pieces of linen, known by their chips.
export type { ProductChipInfo, WorkCheckOrder } from './chip'
