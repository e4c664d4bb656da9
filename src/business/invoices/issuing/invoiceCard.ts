// What everybody sees of an invoice.
import { recordRow } from '#blocks/record'
import type { FpOrderInfo, InvoiceContext } from '#business/invoices'
import { html, nothing, type TemplateResult } from '#kit'
import { isZero, money, t } from '#runtime'

/**
 * Turns a loaded invoice into cards, and its codes into words. The cards keep no state: each is
 * drawn from the invoice handed in, and those about issuing and documents vanish when they have
 * nothing to say. The rates and kinds also serve as choices in the form that issues, so a code
 * reads the same there and here.
 */
export type SeenInvoice = FpOrderInfo & InvoiceContext

const label = (name: string) => t(`fpOrderInfo.${name}`)

/**
 * The value is what a form holds, the text what the user reads: "0.13" becomes "13%". Rounding
 * keeps floating-point tails out, as 0.07 * 100 gives 7.000000000000001, but it would also swallow
 * a fraction of a percent.
 */
export const rates = ['0.01', '0.03', '0.06', '0.09', '0.13', '0'].map((value) => ({
  value,
  text: `${Math.round(Number(value) * 100)}%`,
}))

/**
 * A function, so that the texts are looked up when a form or card is built and not while the
 * module loads.
 */
export const invoiceKinds = () =>
  ['82', '81'].map((value) => ({ value, text: label(`opt${value}`) }))

/**
 * Compares as strings, so 82 and "82" find the same word. A code that isn't among the choices is
 * shown as it came.
 */
const wordFor = (choices: typeof rates, code: unknown) =>
  choices.find(({ value }) => value === String(code ?? ''))?.text ?? code

/**
 * Compares numbers, not spellings: "0.130" finds "0.13". Null or "" parses to NaN, which equals
 * nothing, so no rate is found.
 */
const rateOf = (rate: unknown) =>
  rates.find(({ value }) => Number(value) === Number.parseFloat(String(rate)))

/** As it is offered; "" for any other, and for none. */
export const rateCode = (rate: unknown): string => rateOf(rate)?.value ?? ''

/** Of a line, which always has one. */
export const rateText = (rate: unknown) => rateOf(isZero(rate) ? 0 : rate)?.text ?? rate

/**
 * Zero is an amount and is shown; only a missing or empty value leaves the row without one.
 */
export const shownMoney = (value: unknown): TemplateResult | typeof nothing =>
  value === undefined || value === null || value === ''
    ? nothing
    : html`<b class="amount">${money(value)}</b>`

const rows = (invoice: SeenInvoice, names: readonly (keyof FpOrderInfo & string)[]) =>
  names.map((name) => recordRow(label(name), invoice[name]))

const buyerRows = ['gfmc', 'gfsh', 'gfdz', 'gflxdh', 'gfkhh', 'gfyhzh', 'yxdz', 'sjhm'] as const

export const headCard = (invoice: SeenInvoice): TemplateResult =>
  html`<section class="card">
      ${recordRow(label('lblBillTitle'), invoice.orderInfo?.title)}
      ${recordRow(label('lblBillAmount'), shownMoney(invoice.jshj))}
      ${recordRow(label('fpStatus'), invoice.fpStatusName)}
      ${recordRow(label('fpzt'), invoice.fpztName)}
      ${rows(invoice, ['fphm', 'fpqqlsh', 'createTime'])}
    </section>
    <section class="card">
      <h3>${label('secBuyer')}</h3>
      ${rows(invoice, buyerRows)}
    </section>`

/** Who has issued it, and for what. Of a rejected application there may be nothing to say. */
export function issueCard(invoice: SeenInvoice): TemplateResult | typeof nothing {
  // Only the first line is shown, even if there are more. The empty list stands in for a missing
  // one, and line is then undefined.
  const [line] = invoice.fpOrderDetailList ?? []
  const { jbrxm, skr, fhr, fplxdm, bz } = invoice
  if (!(line || jbrxm || skr || fhr || fplxdm || bz)) return nothing
  return html`<section class="card">
    <h3>${label('secIssue')}</h3>
    ${recordRow(label('lblIssuer'), jbrxm)}
    ${rows(invoice, ['skr', 'fhr'])}
    ${recordRow(label('lblKind'), wordFor(invoiceKinds(), fplxdm))}
    ${recordRow(label('lblGoodsName'), line?.spmc)}
    ${recordRow(label('lblRate'), line && rateText(line.sl))}
    ${recordRow(label('lblNote'), bz)}
  </section>`
}

const document = (name: string, button: string, address: string | undefined) =>
  address
    ? html`<button type="button" class="row opens" url=${address}>
        <span>${label(name)}</span><output>${label(button)}</output>
      </button>`
    : nothing

/** The printed invoice, and that which has taken it back. */
export function documentsCard(invoice: SeenInvoice): TemplateResult | typeof nothing {
  const { pdfUrl } = invoice
  // Read apart from the invoice's own document: either address alone is enough for the card, and
  // each button appears only with its address.
  const red = invoice.redInfo?.pdfUrl
  return pdfUrl || red
    ? html`<section class="card">
        ${document('lblDocument', 'btnDownload', pdfUrl)}
        ${document('lblRedDocument', 'btnDownloadRed', red)}
      </section>`
    : nothing
}
