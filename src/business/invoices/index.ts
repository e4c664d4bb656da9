// Electronic invoices, which the server issues through the tax platform. Here: the records and their states.
//
// `#business/invoices/taxPlatform` meets what the platform demands meanwhile. `applying` has the fields that name a buyer
// and the application, `issuing` the ways to issue an invoice and to take it back, `lists` the lists of both, `records`
// the fields of everything that is only kept.
export {
  canBeIssued,
  type FpGovCustomer,
  type FpGovProduct,
  type FpIssueStaff,
  type FpMerchantInfo,
  type FpOrderDetail,
  type FpOrderInfo,
  type FpRedOrderInfo,
  FpStatus,
  type InvoiceContext,
} from './invoice'
export {
  buyerNames,
  goodsNames,
  invoiceNames,
  lineNames,
  merchantNames,
  redInvoiceNames,
} from './names'
