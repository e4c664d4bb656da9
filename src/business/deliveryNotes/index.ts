// Delivery notes: goods that leave a storage for a customer or another company, who signs for them or books them in.
//
// Here: the record with its lines and pieces, its codes in words, and what may be done with it in which state. The rows
// of its lists are in `#business/deliveryNotes/list`.
export { lineTitle } from './lineTitle'
export type {
  ContractOrderChipDetail,
  ContractOrderDetail,
  ContractOrderInfo,
  ContractSendOrderDetail,
  ContractSendOrderInfo,
} from './note'
export { notesOf, sentOf } from './note'
export {
  canBill,
  canBookIn,
  canClaim,
  canDelete,
  canDeleteUnsent,
  canHandBack,
  canMerge,
  canRevoke,
  hasSheet,
  mergedInto,
  receiptOf,
  whyNotMerged,
} from './rules'
export { feeText, noteStates, noteTypes, sourceText } from './words'
