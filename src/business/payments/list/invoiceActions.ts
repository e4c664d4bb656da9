// What a customer can do about the invoice for a bill.
import type { OrderInfo } from '#business/payments'
import { html, nothing, type TemplateResult } from '#kit'
import { isCode, isZero, t } from '#runtime'

const text = (key: string) => t(`listCustomerMonthlyBill.${key}`)

interface InvoiceOptions {
  /** Whether the state of an invoice is told, besides that there is none. */
  isOffered: boolean
  /** Where the invoice opens. */
  target?: string
}

/** There is one for what is paid, at least in part. */
export function invoiceActions(
  order: OrderInfo,
  { isOffered, target }: InvoiceOptions,
): TemplateResult | typeof nothing {
  const { orderId, invoiceState, invoiceId, invoiceStateName, payState, state } = order
  if (!isOffered || isZero(payState) || !isCode(state, 1)) return nothing
  const folder = '/html/invoice/fpOrderInfo/'
  const button = (key: string, address: string, where?: string) =>
    html`<button type="button" class="btn btn-small" url=${address} target=${where ?? nothing}>${text(key)}</button>`
  if (isZero(invoiceState)) {
    return button('btnApplyInvoice', `${folder}applyFp.html?orderId=${encodeURIComponent(orderId)}`)
  }
  return html`<span class="tag">${invoiceStateName}</span>
    ${
      isCode(invoiceState, 5)
        ? button(
            'btnShowInvoice',
            `${folder}showFpOrderInfo_customer.html?id=${encodeURIComponent(invoiceId ?? '')}`,
            target,
          )
        : nothing
    }`
}
