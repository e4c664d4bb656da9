// Paper receipts, and the printer with its dialog.
export { type Receipt, ReceiptPrinter, receiptLines } from './receipt'
