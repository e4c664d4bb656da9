// Booking linen into a storage: what the forms of goods receipts have in common.
export {
  alreadyKnown,
  chipPart,
  noteField,
  priceField,
  type ReceiptForm,
  storageField,
} from './receiving'
