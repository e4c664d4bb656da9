// Lists of payable orders: a company's own, and those of the customers who pay them.
export { type CompanyOrders, companyOrders } from './companyOrders'
export { billTag, type CustomerBills, customerBills } from './customerBills'
export { billFacts, billMoney } from './facts'
export { invoiceActions } from './invoiceActions'
