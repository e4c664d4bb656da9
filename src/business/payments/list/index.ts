// Lists of payable orders: a company's own, and those of the customers who pay them.

export { companyOrders } from './companyOrders'
export { billTag, customerBills } from './customerBills'
export { invoiceActions } from './invoiceActions'
