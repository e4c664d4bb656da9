// Orders between companies: linen that is bought of its maker, or rented together with the washing.
//
// Here: the record, what a purchase costs, and what is to be paid of it by when. What the forms for new orders share is
// in `#business/supplyOrders/form`, paying online in `#business/supplyOrders/repay`.
export { amountDue, amountOpen, amountsOf, isDue, isOpen } from './amounts'
export {
  awaitsConfirmation,
  canBook,
  canPay,
  isVoid,
  mayStayOpen,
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
