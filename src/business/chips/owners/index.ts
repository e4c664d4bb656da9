// Whose linen it is that was read.
export {
  isSorted,
  type LinenGroup,
  linenOfOthers,
  piecesOf,
  type ReadLinen,
  sortReadLinen,
} from './owners'
