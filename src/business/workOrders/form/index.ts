// Work orders written by hand, and their correction.
export { ChipOrderForm } from './chipOrderForm'
export { CorrectionForm } from './correctionForm'
export { formLink } from './formLink'
export { rememberForm } from './lastForm'
export { OrderForm } from './orderForm'
export { WaitingOrders } from './waitingOrders'
