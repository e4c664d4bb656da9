// Payable orders, and money that is paid in advance.
//
// Here: the records, what is owed, what is being paid, and what can be paid by whom. Paying online is in
// `#business/payments/online`, booking what came in otherwise in `#business/payments/manualPayment`.
export type { FinBalanceUseRecord, FinCustomerRechargeRecord, FinOrderInterestLog } from './balance'
export { confirming } from './confirming'
export { awaitsConfirmation, canBePaidHere } from './mayPay'
export {
  amountDue,
  amountOutstanding,
  canBeTakenBack,
  hasNoInvoice,
  isCancelled,
  isPayable,
  isTransferred,
  loadOrderInfo,
  type OrderDetail,
  type OrderInfo,
  type OrderPayLog,
  type OrderShare,
  type PayType,
  payScreen,
  payTypeName,
  statementsOn,
  workOrdersOn,
} from './orderInfo'
export { askWhetherPaid, paymentWatch, underWayWatch } from './paymentWatch'
export { isUnpaid, PayState } from './payState'
export {
  balanceIs,
  beginTransfer,
  billed,
  hasTransfer,
  isUnderWay,
  notePaid,
  type PaidFor,
} from './underWay'
