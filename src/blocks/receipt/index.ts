// Paper receipts, and the printer with its dialog.

export { printButtons } from './printButtons'
export { orGivenUp } from './printing'
export { type Receipt, ReceiptPrinter, receiptLines } from './receipt'
