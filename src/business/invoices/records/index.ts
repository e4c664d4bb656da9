// The fields of what is kept for invoices, for the screens of these records.

export { invoiceFields, lineFields, redFields } from './invoices'
export { areas, issuerFields, merchantFields, userTypes } from './logins'
export { buyerFields, goodsFields } from './masters'
