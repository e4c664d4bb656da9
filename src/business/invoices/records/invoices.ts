// Invoices as the platform holds them, to be put right by hand: every field is a plain text.
import { type Field, text } from '#blocks/recordScreen'
import {
  type FpOrderDetail,
  type FpOrderInfo,
  type FpRedOrderInfo,
  invoiceNames,
  lineNames,
  redInvoiceNames,
} from '#business/invoices'
import { t } from '#runtime'

export const invoiceFields = (): Field<FpOrderInfo>[] =>
  invoiceNames.map((name) => text(name, t(`fpOrderInfo.${name}`)))

const requiredInLine = ['id', 'orderId', 'dj', 'je', 'se', 'sl', 'spsl', 'spmc']
const lineBegins: Record<string, string> = { xh: '1', state: '1' }

/** The user gives a new line its key. */
export const lineFields = (): Field<FpOrderDetail>[] =>
  lineNames.map((name) =>
    text(name, t(`fpOrderDetail.${name}`), {
      required: requiredInLine.includes(name),
      preset: lineBegins[name],
    }),
  )

export const redFields = (): Field<FpRedOrderInfo>[] =>
  redInvoiceNames.map((name) => text(name, t(`fpRedOrderInfo.${name}`)))
