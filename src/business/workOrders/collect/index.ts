// Collecting soiled linen by its chips, and the receipts for it.
export { type Collected, collectReceipts } from './collectReceipts'
export { printSaved } from './printSaved'
export {
  isSorted,
  type LinenGroup,
  linenGroups,
  piecesOf,
  type ReadLinen,
  sortReadLinen,
} from './readLinen'
