// Linen that is read by its chips, up to the lines of products that it stands for.
export {
  isKnown,
  type ReadLine,
} from './findProducts'
export { lineList, lineText, readLines } from './lineList'
export { OneProduct, warnOfOneProduct } from './oneProduct'
export {
  ProductReader,
  type ProductReaderOptions,
} from './productReader'
export { readToLines } from './readToLines'
