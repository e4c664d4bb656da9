// Electronic invoices, which the server issues through the tax platform. Here: the records and their states.
//
// `#business/invoices/taxPlatform` meets what the platform demands meanwhile. `titles` has the fields that name a buyer,
// `issuing` the ways to issue an invoice and to take it back, `records` the fields of everything that is only kept.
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
  isIssued,
  isRejected,
} from './invoice'
export {
  buyerNames,
  goodsNames,
  invoiceNames,
  lineNames,
  merchantNames,
  redInvoiceNames,
} from './names'
