// The kinds of linen.
export type { CompanyProductInfo, ProductInfo } from './product'
export { productRow } from './productRow'
