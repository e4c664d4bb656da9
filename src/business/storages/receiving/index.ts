// Booking linen into a storage: what the forms of goods receipts have in common.
export {
  alreadyKnown,
  chipPart,
  priceField,
  type ReceiptForm,
  receiptNoteField,
  storageField,
} from './receiving'
