// What came into a storage: the lists of goods receipts, and how one is shown.
export { receiptFields, sourceOf } from './receiptFields'
export { receiptText, showReceiptList } from './receiptList'
