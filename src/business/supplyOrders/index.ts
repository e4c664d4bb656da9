// Orders between companies: linen that is bought of its maker, or rented together with the washing.
//
// Here: the record, what a purchase costs, and what is to be paid of it by when. The rest has doors of its own:
//
//   form         what the forms for new orders share
//   view, list   the screens that show them
//   plan         instalments below each other, for an order, its contract and what is overdue
//   repay        paying them online
//   overdue      what a buyer hasn't paid in time
//   report       how all purchases are being paid
export { amountDue, amountOpen, amountsOf, isDue, isOpen } from './amounts'
export {
  awaitsConfirmation,
  canPay,
  isVoid,
  openAmong,
  takesMoney,
} from './mayPay'
export { CHIP_PRICE, instalments, type PurchasePrice, purchasePrice } from './purchasePrice'
export {
  type FacOrderDetail,
  type FacOrderInfo,
  type FacOrderPayLog,
  type FacOrderPayPlan,
  FacPayState,
  type MonthCount,
  type OverduePlan,
  type PayLogFlow,
} from './supplyOrder'
