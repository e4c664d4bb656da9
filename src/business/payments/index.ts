// Payable orders, and money that is paid in advance.
//
// Here: the records, what is owed, and what waits for its confirmation. Paying online is in `#business/payments/online`,
// booking what came in otherwise in `#business/payments/manualPayment`.
export type { FinBalanceUseRecord, FinCustomerRechargeRecord, FinOrderInterestLog } from './balance'
export { HandedOver, paymentWatch } from './handedOver'
export {
  amountDue,
  amountOutstanding,
  isPayable,
  type OrderDetail,
  type OrderInfo,
  type OrderPayLog,
  type OrderShare,
  type PayType,
} from './orderInfo'
export { PayState } from './payState'
