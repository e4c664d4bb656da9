// Lists of payable orders: a company's own, and those of the customers who pay them.

export { billMoney } from './billMoney'
export { companyOrders } from './companyOrders'
export { billTag, customerBills } from './customerBills'
export { invoiceActions } from './invoiceActions'
