// Lists about single pieces of linen, which are read here or named by their codes.
export { pieceList } from './pieceList'
export type { FlowRow, UsageRow, UseRow } from './rows'
export { usageRow, usesAddress } from './usage'
