// The lists of blue and red invoices.
export { invoiceList } from './invoiceList'
export { redInvoiceList } from './redInvoiceList'
