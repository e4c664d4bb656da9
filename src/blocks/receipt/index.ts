// Paper receipts, and the printer with its dialog.

export { printButtons } from './printButtons'
export { orGivenUp, printInSight } from './printing'
export { type Receipt, ReceiptPrinter, receiptLines } from './receipt'
