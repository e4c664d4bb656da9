// The button with which a payable order is paid, wherever it stands.
import { amountOutstanding, canBePaidHere } from '#business/payments'
import { html, nothing, type TemplateResult } from '#kit'
import { money, t } from '#runtime'
import { chooseMethod } from './methods'
import { type OnlinePayment, type Order, payOnline } from './payOnline'

type Shown = TemplateResult | typeof nothing

/** The button of an order that can be paid now. */
export function payButton(order: Order, payment: OnlinePayment): Shown {
  if (!canBePaidHere(order)) return nothing
  return tapButton('btn-small', (button) => payOnline(order, button, payment))
}

/** The same for a bar below a screen, with what is to be paid. */
export function payBar(order: Order, payment: OnlinePayment): Shown {
  if (!canBePaidHere(order)) return nothing
  return html`${toPay(order)} ${tapButton('', (button) => payOnline(order, button, payment))}`
}

const toPay = (order: Order) =>
  html`<div>
    <p class="muted">${t('pay.lblOutstanding')}</p>
    <b class="bad" id="toPay">${money(amountOutstanding(order))}</b>
  </div>`

/** Opens the choice between the ways to pay; a bank transfer can be begun in every browser. */
export function methodButton(order: Order, reload: () => unknown, css = 'btn-small'): Shown {
  if (!canBePaidHere(order)) return nothing
  return tapButton(css, () => chooseMethod(order, reload))
}

const tapButton = (css: string, tap: (button: HTMLElement) => unknown) =>
  html`<button
    type="button"
    class="btn btn-primary btn-pay ${css}"
    @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
  >${t('common.btnPay')}</button>`
