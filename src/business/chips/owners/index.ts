// Whose linen it is that was read.
export {
  type LinenGroup,
  piecesOf,
  type ReadLinen,
  sortReadLinen,
} from './owners'
