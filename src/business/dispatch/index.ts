// Clean linen that is put together for a customer.
export type * from './orders'
