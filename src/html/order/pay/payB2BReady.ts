// A bank transfer that has been begun: its link is opened on a computer, where the company's bookkeeper signs with a key.
import { recordRow } from '#blocks/record'
import { amountOutstanding, isPayable, type OrderInfo } from '#business/payments'
import { alert, html, nothing, render, stateBox } from '#kit'
import {
  addAmounts,
  ajax,
  initWindowReady,
  isHttp,
  isOk,
  money,
  refusal,
  t,
  tellNewsElsewhere,
  UrlParam,
} from '#runtime'
import { copyText } from '#runtime/services'

const text = (key: string) => t(`bankTransfer.${key}`)
const main = () => document.querySelector('main')!

initWindowReady({ plusReady })
// It may have been paid meanwhile.
window.addEventListener('reloadList', plusReady)

async function plusReady(): Promise<void> {
  render(stateBox('loading'), main())
  const fail = (message: string) => render(stateBox('failed', message, plusReady), main())
  const answer = await ajax<OrderInfo>({
    url: '/order/orderInfo/ajax/loadOrderInfoByPayNo',
    data: { payNo: UrlParam.param('payNo') },
    error: () => void fail(text('msgNotLoaded')),
  })
  if (!answer) return
  if (!answer.data) return void fail(isOk(answer) ? t('common.msgNoRecord') : refusal(answer))
  // The bank would take the money once more.
  if (!isPayable(answer.data)) return void render(stateBox('empty', t('pay.notPayable')), main())
  const [begun] = answer.data.orderPayLogs ?? []
  const link = begun?.payUrl?.trim() ?? ''
  // A part may have come in since, which the bank would take once more.
  const isTooMuch = addAmounts([begun?.payAmount, -amountOutstanding(answer.data)]) > 0
  // A link that no browser opens as a page isn't one to be copied into it.
  if (!isHttp(link) || isTooMuch) return void fail(text('msgNoPayment'))
  render(view(answer.data, link), main())
  // From now on it can be paid elsewhere, however often somebody comes back before that.
  tellNewsElsewhere()
}

function view(order: OrderInfo, link: string) {
  const shownMoney = (value: number, css = '') =>
    html`<span class="amount ${css}">${money(value)}</span>`
  async function copy() {
    const isCopied = await copyText(link)
    await alert(text(isCopied ? 'msgCopied' : 'msgNotCopied'))
  }
  return html`<section class="card">
      ${recordRow(text('lblOrderTitle'), order.title)}
      ${recordRow(text('lblOrderAmount'), shownMoney(order.orderAmount))}
      ${recordRow(text('lblInterestAmount'), shownMoney(order.interestAmount))}
      ${Number(order.realPayAmount) > 0 ? recordRow(t('showOrderInfo.lblRealPayAmount'), shownMoney(order.realPayAmount)) : nothing}
      ${recordRow(text('lblAmountDue'), shownMoney(amountOutstanding(order), 'bad'))}
    </section>
    <section class="card">
      <h3>${text('lblLink')}</h3>
      <p>${text('txtHowTo')}</p>
      <p class="bad" id="payUrl">${link}</p>
    </section>
    <button type="button" class="btn btn-primary btn-wide" id="btnCopy" @click=${copy}>
      ${text('btnCopy')}
    </button>`
}
