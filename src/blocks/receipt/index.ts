// Paper receipts, and the printer with its dialog.
export { orGivenUp } from './printing'
export { type PrintButtonsOptions, printButtons } from './printButtons'
export { type Receipt, ReceiptPrinter, receiptLines } from './receipt'
