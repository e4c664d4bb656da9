// Clean linen that is put together for a customer.

export { sumByProduct } from './lines'
export type * from './orders'
