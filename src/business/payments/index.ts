// Payable orders.
export type { OrderDetail, OrderInfo, OrderPayLog, PayType } from './orderInfo'
