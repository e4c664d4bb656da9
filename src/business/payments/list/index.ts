// Lists of payable orders: a company's own, and those of the customers who pay them.

export { billMoney } from './billMoney'
export { type CompanyOrders, companyOrders } from './companyOrders'
export { billTag, type CustomerBills, customerBills } from './customerBills'
export { invoiceActions } from './invoiceActions'
