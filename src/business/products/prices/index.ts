// What products cost, in the screens that change it.
export { chooseCompanyProducts, ofCompany } from './companyProducts'
export { deleteProduct } from './deletion'
export { newProductButton } from './newProductButton'
export { PriceGrid } from './priceGrid'
export type { PriceRow } from './priceRow'
