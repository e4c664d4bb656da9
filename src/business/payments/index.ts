// Payable orders, and money that is paid in advance.
export type { FinBalanceUseRecord, FinCustomerRechargeRecord, FinOrderInterestLog } from './balance'
export type { OrderDetail, OrderInfo, OrderPayLog, PayType } from './orderInfo'
