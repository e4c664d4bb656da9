// What is kept for electronic invoices.
import type {
  FpGovCustomer,
  FpGovProduct,
  FpIssueStaff,
  FpMerchantInfo,
  FpOrderDetail,
  FpOrderInfo,
  FpRedOrderInfo,
} from '#business/invoices'
import { Table } from './table'

/**
 * Columns may be missing, except that each row needs its id, company and time.
 */
type Kept<T> = Table<T & { id: number; comId: number; createTime: string }, 'id'>

export interface Invoicing {
  invoices: Kept<Partial<FpOrderInfo>>
  invoiceLines: Kept<Partial<FpOrderDetail>>
  redInvoices: Kept<Partial<FpRedOrderInfo>>
  invoiceBuyers: Kept<Partial<FpGovCustomer> & { cusComId?: number }>
  invoiceGoods: Kept<Partial<FpGovProduct>>
  invoiceIssuers: Kept<Partial<FpIssueStaff>>
  taxLogins: Kept<Partial<FpMerchantInfo>>
}

/**
 * The sequences start 1000 apart, so an id tells its table as long as none gets a thousand rows.
 * References between these rows, such as refFpId, hold the id as text.
 */
export const noInvoices = (): Invoicing => ({
  invoices: new Table('id', 790001),
  invoiceLines: new Table('id', 791001),
  redInvoices: new Table('id', 792001),
  invoiceBuyers: new Table('id', 793001),
  invoiceGoods: new Table('id', 794001),
  invoiceIssuers: new Table('id', 795001),
  taxLogins: new Table('id', 796001),
})
