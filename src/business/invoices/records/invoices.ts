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

/** Under another key the changes would go to another record. */
const keyStays = (name: string) => ({ fixed: name === 'id' })

/** Beside their labels these would be cut off on a phone. */
const longNames = ['fpqqlsh', 'gfmc', 'gfdz', 'xfmc', 'xfdz', 'pdfUrl', 'odfUrl', 'xmlUrl', 'yfphm']

const entry = (name: string) => ({
  ...keyStays(name),
  ...(longNames.includes(name) && { look: 'wide' as const }),
})

export const invoiceFields = (): Field<FpOrderInfo>[] =>
  invoiceNames.map((name) => text(name, t(`fpOrderInfo.${name}`), entry(name)))

const requiredInLine = ['id', 'orderId', 'dj', 'je', 'se', 'sl', 'spsl', 'spmc']
const lineBegins: Record<string, string> = { xh: '1', state: '1' }

/** The user gives a new line its key. */
export const lineFields = (isNew = false): Field<FpOrderDetail>[] =>
  lineNames.map((name) =>
    text(name, t(`fpOrderDetail.${name}`), {
      ...(!isNew && keyStays(name)),
      required: requiredInLine.includes(name),
      preset: lineBegins[name],
    }),
  )

export const redFields = (): Field<FpRedOrderInfo>[] =>
  redInvoiceNames.map((name) => text(name, t(`fpRedOrderInfo.${name}`), entry(name)))
