// What a customer has paid in advance. Money that came in by other ways than online is booked here.
import { ListScreen, updateState } from '#blocks/list'
import type { FinCustomerRechargeRecord } from '#business/payments'
import { addToTitleBar, alert, html, icon, nothing } from '#kit'
import {
  addAmounts,
  byId,
  initWindowReady,
  isCode,
  isZero,
  money,
  t,
  turnTo,
  UrlParam,
} from '#runtime'
import { rechargeSheet } from './rechargeSheet'

/**
 * `rechargeSheet.ts` takes its words from the same group, `recharge`.
 */
const text = (key: string) => t(`recharge.${key}`)

initWindowReady({ plusReady })

function plusReady() {
  const { comId = '' } = UrlParam.texts()
  // `undo` below needs this list for its order and for loading it again, so it is kept in a
  // constant.
  const list = new ListScreen<FinCustomerRechargeRecord>({
    url: '/company/finCustomerRechargeRecord/ajax/loadFinCustomerRechargeRecordList',
    params: { comId: -1, cusComId: comId, payState: 1 },
    row,
    // Every record shows the button; it is `undo` that turns down those that are not the newest.
    actions: (record) => [
      { text: t('common.btnDelete'), danger: true, tap: (button) => undo(record, button) },
    ],
  })

  /** Each record tells the balance before it, so they can only go one by one. */
  async function undo(record: FinCustomerRechargeRecord, button: HTMLElement) {
    // The first record counts as the newest, so this relies on the server sending them in that
    // order. The objects themselves are compared, not their ids. If 100 and then 50 were paid in,
    // the 50 has to go before the 100 can.
    if (record !== list.records[0]) return alert(text('msgOnlyNewest'))
    const isDone = await updateState({
      url: '/company/finCustomerRechargeRecord/ajax/updateState',
      type: 'post',
      data: { id: record.id },
      question: text('msgConfirmDelete'),
      // All are one customer's.
      about: `${record.createTime} ${money(record.rechargeAmount)}`,
      done: t('common.msgDeleteSuccess'),
      button,
      afterRefusal: list.refresh,
    })
    // Loading again moves the next record to the first place, which makes it the one that can be
    // deleted now.
    if (isDone) list.refresh()
  }

  // The sheet is built once, here, and each click opens that same one. It gets the list to look at
  // its newest record and to refresh it after saving.
  byId('btnRecharge').onclick = rechargeSheet(comId, list)
  // Encoded for the same reason as on the list of uses: the text comes from the address.
  const uses = `/html/company/finBalanceUseRecord/listFinBalanceUseRecord.html?comId=${encodeURIComponent(comId)}`
  addToTitleBar(
    html`<button type="button" @click=${() => turnTo(uses)}>${text('menuUseRecord')}</button>`,
  )
}

/**
 * The balance afterwards is not read from the record but added up: 200 before and a recharge of 50
 * show 250. Type 0 has its own words, and any other type falls under `txtRechargeType1`; likewise
 * any state but 1 reads as unpaid.
 */
function row(record: FinCustomerRechargeRecord) {
  const { cusComName, rechargeAmount, beforeBalance, rechargeType, payState } = record
  const { createTime, note } = record
  // Takes the key of a label, not its words, as all three sums are labelled from `recharge`.
  const amount = (key: string, value: number) =>
    html`${text(key)} <b class="amount">${money(value)}</b>`
  return html`${icon('hotel')}
    <div class="grow">
      <h2>${cusComName}</h2>
      <p>${amount('lblRechargeAmount', rechargeAmount)}</p>
      <p>${amount('lblPreAmount', beforeBalance)}</p>
      <p>${amount('lblAfterAmount', addAmounts([beforeBalance, rechargeAmount]))}</p>
      <p>
        ${text('lblRechargeType')}
        ${text(isZero(rechargeType) ? 'txtRechargeType0' : 'txtRechargeType1')}
      </p>
      <p>${text('lblPayState')} ${text(isCode(payState, 1) ? 'txtPayed' : 'txtUnPay')}</p>
      <p>${text('lblCreateTime')} ${createTime}</p>
      ${note ? html`<p>${text('lblNote')} ${note}</p>` : nothing}
    </div>`
}
