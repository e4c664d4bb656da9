// The form in which the signer of a party is entered, or chosen from those who were entered before.
export { contractReceiptForm } from './contractReceipt'
export { hotelForm } from './hotelForm'
export { purchaseForm } from './purchaseForm'
export { receiptForm } from './receiptForm'
export { drawnUp, rentForm } from './rentForm'
