// A supply order in view, for its buyer, its maker, the laundry that rents it out, and the platform. The screens put it
// together from rows, steps and a plan of payments, and differ in which of them they show.
export { contractRows, receipt, signContract } from './contract'
export { firstToPay, isAskedToPay, payFirst, payOnArrival } from './firstPayment'
export { book, bookInstalment, pay } from './payments'
export { planOf } from './plan'
export { purchaseFields } from './purchase'
export { orderRows } from './rows'
export { isSigned, purchaseView, type ShownOrder, supplyOrderView } from './shownOrder'
export { deliver, erpNo, makersSteps, progress } from './steps'
