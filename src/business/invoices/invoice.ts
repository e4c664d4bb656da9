import type { OrderInfo } from '#business/payments'
import { isCode, isZero } from '#runtime'
import type {
  buyerNames,
  goodsNames,
  invoiceNames,
  lineNames,
  merchantNames,
  redInvoiceNames,
} from './names'

/** Whatever the tax platform tells is a text. */
type Told<Names extends readonly string[]> = Record<Exclude<Names[number], 'id' | 'comId'>, string>

interface Kept {
  id: number
  /** The washing company that issues invoices with it. */
  comId: number
  createTime: string
}

export interface FpOrderDetail extends Told<typeof lineNames>, Kept {}

/** A blue invoice: what a washing company asks of a customer, told to the tax platform. */
export interface FpOrderInfo extends Told<typeof invoiceNames>, Kept {
  /** The payable order that it is for. */
  refOrderId: string
  refOrderTitle: string
  /** The known buyer it was made out to; 0 for one that was typed. */
  refGovCusId: string
  bz: string
  /** All it comes to, with tax. */
  jshj: string
  issueTime: string
  fpStatusName: string
  fpztName: string
  /** Of the one line that is sent when it is issued. */
  spbm: string
  spmc: string
  sl: string
  fpOrderDetailList: FpOrderDetail[]
}

/** Takes an issued invoice back. */
export interface FpRedOrderInfo extends Told<typeof redInvoiceNames>, Kept {
  refFpId: string
  /** Why: a code. */
  chyydm: string
  fpStatus: string
  pdfUrl: string
}

/** A buyer as invoices name it. */
export interface FpGovCustomer extends Told<typeof buyerNames>, Kept {
  dz: string
}

/** What can stand in the line of an invoice. */
export interface FpGovProduct extends Told<typeof goodsNames>, Kept {}

/** With which login a company acts at the tax bureau. */
export interface FpMerchantInfo extends Told<typeof merchantNames>, Kept {}

/** A person under whose login at the tax bureau the server issues invoices. */
export interface FpIssueStaff extends Kept {
  staffId: string
  staffName: string
  cname: string
  idNo: string
  mobile: string
  areaCode: string
  businessName: string
  businessNo: string
  userName: string
  userPwd: string
  userType: string
  userTypeName: string
  note: string
}

/** What the server tells of an invoice besides. */
export interface InvoiceContext {
  orderInfo?: Pick<OrderInfo, 'title' | 'invoiceState' | 'realPayAmount'>
  /** What has reversed it. */
  redInfo?: Pick<FpRedOrderInfo, 'pdfUrl'>
  contractInfo?: { id: number }
  /** Who usually issues. */
  kpr?: string
}

/** Of blue invoices, and but for the first two of red ones. */
export const FpStatus = { Applied: 0, Open: 1, Rejected: 3, Issued: 5, Failed: 6 } as const

/** The tax platform knows two states for it. */
const isIssued = ({ fpStatus }: { fpStatus?: unknown }): boolean =>
  isCode(fpStatus, FpStatus.Issued) || isCode(fpStatus, 8)

/**
 * Not twice, nor for a bill that has its invoice; one that was taken back makes room for another. Only the bill tells: what
 * reads as rejected can be an approval that the tax platform has refused, and another try is due.
 */
export const canBeIssued = (invoice: FpOrderInfo & InvoiceContext): boolean => {
  const state = invoice.orderInfo?.invoiceState
  return !isIssued(invoice) && (isZero(state) || [1, 2, 7].some((each) => isCode(state, each)))
}
