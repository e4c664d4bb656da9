// Orders between companies: linen that is bought of its maker, or rented together with the washing.
//
// Here: the record, and what a purchase costs. What the forms for new orders share is in `#business/supplyOrders/form`.
export { CHIP_PRICE, type PurchasePrice, purchasePrice } from './purchasePrice'
export {
  type FacOrderDetail,
  type FacOrderInfo,
  type FacOrderPayPlan,
  FacPayState,
  type MonthCount,
} from './supplyOrder'
