// Payable orders that are paid online: the button, and what becomes of the payment.
export { awaitsConfirmation, billWatch, loadOrderInfo, payButton, payOnline } from './payOnline'
