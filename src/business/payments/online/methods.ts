// The choice between WeChat and a bank transfer, which a company's bookkeeper makes on a computer.
import { FormSheet } from '#blocks/form'
import { recordRow } from '#blocks/record'
import { amountOutstanding, beginTransfer } from '#business/payments'
import { alert, html, nothing } from '#kit'
import { isOk, loadInPlace, refusal, t, toFixed, whileLocked } from '#runtime'
import { preparePayment } from '#runtime/services'
import { type Order, payableNow, payOnline } from './payOnline'

const text = (key: string) => t(`payMethod.${key}`)

/** Banks charge for it: smaller amounts aren't worth a transfer. */
const TRANSFER_ABOVE = 10

/**
 * The bank's page is asked for; this screen makes room for the one that shows its link. Answers whether the order has
 * changed since: it may need no payment any more.
 */
async function transfer(order: Order, signal: AbortSignal): Promise<boolean> {
  const now = await payableNow(order)
  if (typeof now === 'string') return now === 'closed' || now === 'changed'
  const answer = await preparePayment({
    url: '/order/orderInfo/ajax/makePayB2BRequest',
    data: { orderId: order.orderId },
    signal,
    error: () => alert(text('msgFailed')),
  })
  if (!answer || signal.aborted) return false
  const payNo = answer.extra?.payJson?.req_seq_id
  if (!isOk(answer)) await alert(refusal(answer))
  else if (!payNo) await alert(text('msgFailed'))
  else {
    beginTransfer(order.orderId)
    loadInPlace(`/html/order/pay/payB2BReady.html?payNo=${encodeURIComponent(payNo)}`, true)
  }
  return false
}

/** `reload` shows the order, or its list, as it stands after a payment. */
export function chooseMethod(order: Order, reload: () => unknown): void {
  const due = amountOutstanding(order)
  const closed = new AbortController()
  const choice = (value: string, isChosen: boolean) =>
    html`<label class="row">
      <input type="radio" name="method" value=${value} ?checked=${isChosen} />
      <span>${text(value)}</span>
    </label>`

  async function pay(button: HTMLElement) {
    const { method } = sheet.values
    if (!method) return alert(text('msgNoMethod'))
    const { signal } = closed
    if (method !== 'transfer') {
      if (await payOnline(order, button, { reload, signal })) sheet.close()
    } else if (await whileLocked(button, () => transfer(order, signal))) {
      sheet.close()
      reload()
    }
  }

  const sheet: FormSheet = new FormSheet({
    id: 'dlgPayMethod',
    title: text('dlgTitle'),
    fields: html`${recordRow(text('lblBill'), order.title)}
      ${recordRow(text('lblAmount'), html`<span class="amount">${toFixed(due, 2)}</span>`)}
      ${choice('weixin', true)} ${due > TRANSFER_ABOVE ? choice('transfer', false) : nothing}`,
    buttons: [{ text: text('btnPay'), tap: pay }],
    onClose: () => closed.abort(),
  })
  // What was chosen for another bill may not be offered for this one.
  sheet.form.reset()
  sheet.open()
}
