// The kinds of linen.
export {
  companyProductsIn,
  loadCustomerProducts,
  loadOwed,
  loadOwedCustomers,
  loadProductsToPack,
} from './calls'
export type * from './ids'
export type * from './product'
export { nameAmong, nameNote, productRow, productTitle } from './productRow'
export { earnsByPiece, staffCost } from './rules'
