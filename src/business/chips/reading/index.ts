// Linen that is read by its chips, up to the lines of products that it stands for.
export {
  type FindOptions,
  findProducts,
  isKnown,
  type ReadLine,
  type ReadProducts,
} from './findProducts'
export { type LineAction, type LineActions, lineList, lineText, readLines } from './lineList'
export { OneProduct, type OneProductOptions, warnOfOneProduct } from './oneProduct'
export {
  type ChosenProduct,
  type KnownAs,
  ProductReader,
  type ProductReaderOptions,
  pickProduct,
} from './productReader'
export { readToLines } from './readToLines'
