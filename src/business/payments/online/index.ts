// Payable orders that are paid online: the buttons, and what becomes of the payment.
export { canBePaidHere, methodButton, payBar, payButton } from './buttons'
export { chooseMethod } from './methods'
export { awaitsConfirmation, billWatch, loadOrderInfo, payOnline } from './payOnline'
export { type TopUp, topUp } from './topUp'
