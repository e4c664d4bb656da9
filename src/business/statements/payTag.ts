import { html, type TemplateResult } from '#kit'
import { isCode, isZero, t } from '#runtime'
import type { RepInfo } from './statement'

/** How far a statement is paid, for the company that sends it and for its customer. */
export function payTag({ payState, realAmount }: Pick<RepInfo, 'payState' | 'realAmount'>) {
  const tag = (key: string, css: string): TemplateResult =>
    html`<span class="tag tag-${css}">${t(key)}</span>`
  if (isCode(payState, 1)) return tag('showReportCustomer.txtPayed', 'good')
  if (isCode(payState, 2)) return tag('listCustomerMonthlyBill.txtPartlyPaid', 'wait')
  // The company has corrected it to nothing.
  return isZero(realAmount)
    ? tag('showFacOrder.txtNeedNotPay', 'good')
    : tag('showReportCustomer.txtUnPay', 'bad')
}
