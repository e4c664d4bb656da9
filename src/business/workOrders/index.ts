// Work orders: their records, how they are called and counted, what may be done with them, and whether they are paid.

export {
  customerOrderCall,
  mayAddAnother,
  tellFailure,
  workOrderCall,
  workOrderList,
} from './calls'
export { formLink, rememberForm } from './collectForms'
export {
  awaitsConfirmation,
  canBePaid,
  feeOf,
  isPaid,
  owed,
  paymentName,
} from './mayPay'
export {
  arriveTime,
  countTitle,
  deletionIn,
  hasArrived,
  isBilled,
  isByHand,
  isCollection,
  isDelivery,
  isOutOfBalance,
  isRewash,
  missingQty,
  type OrderAction,
  type OrderLine,
  orderActions,
  orderDay,
  orderLines,
  orderName,
  orderTitle,
  orderTypeName,
  orderTypes,
  piecesText,
  qtyToArrive,
  type Reader,
  realQty,
  secondCount,
  shownLog,
  showsAmounts,
  sourceTypeName,
  sourceTypes,
  washingTypeName,
  workerIncome,
} from './rules'
export { deletedTag, kindTag, paymentTag, stageTag, typeTag } from './tags'
export type {
  CheckState,
  SubmitOrder,
  WorkOrderDetail,
  WorkOrderInfo,
  WorkOrderLog,
  WorkOrderStaff,
} from './workOrder'
