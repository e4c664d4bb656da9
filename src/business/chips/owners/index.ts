// Whose linen it is that was read.
export {
  isSorted,
  type LinenGroup,
  linenOfOthers,
  piecesFor,
  piecesOf,
  type ReadLinen,
  sortReadLinen,
} from './owners'
