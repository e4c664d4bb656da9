// Payable orders that are paid online: the buttons, and what becomes of the payment.
export { methodButton, payBar, payButton } from './buttons'
export { chooseMethod } from './methods'
export { billWatch, isFirstVisit, payOnline } from './payOnline'
export { topUp } from './topUp'
