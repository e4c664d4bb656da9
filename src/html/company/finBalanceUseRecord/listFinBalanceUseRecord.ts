// What was taken from a customer's balance, and for which work.
import { ListScreen } from '#blocks/list'
import type { FinBalanceUseRecord } from '#business/payments'
import { addToTitleBar, html, icon, nothing } from '#kit'
import { initWindowReady, money, t, turnTo, UrlParam } from '#runtime'

/**
 * Used by `row` and by the button in the title bar alike.
 */
const text = (key: string) => t(`balanceRecord.${key}`)

/** The server's own words for a fee that was changed later; they would only raise questions. */
const CORRECTION = '手工修正洗涤费'

initWindowReady({
  plusReady() {
    const { comId = '' } = UrlParam.texts()
    new ListScreen<FinBalanceUseRecord>({
      url: '/company/finBalanceUseRecord/ajax/loadFinBalanceUseRecordList',
      // Records are told apart by `orderId`; the button in a row uses another field,
      // `workOrderId`.
      key: ({ orderId }) => orderId,
      params: { comId: -1, customerId: comId },
      row,
    })
    // `comId` comes from the address as text, so it is encoded before it goes into a new one; a
    // `&` in it would otherwise begin another parameter.
    const recharges = `/html/company/finCustomerRechargeRecord/listFinCustomerRechargeRecord.html?comId=${encodeURIComponent(comId)}`
    // The two lists of a customer's balance lead to each other: this button opens the recharges,
    // and the list there has one that comes back here.
    addToTitleBar(
      html`<button type="button" @click=${() => turnTo(recharges)}>${text('btnToRecharge')}</button>`,
    )
  },
})

/**
 * A note that contains `CORRECTION` anywhere is left out whole, even if it says more besides. The
 * button for the work order appears when there is a `workOrderId`; an amount taken without one is
 * shown with no button.
 */
function row(use: FinBalanceUseRecord) {
  const { cusComName, useAmount, afterBalance, createTime, note, workOrderId } = use
  return html`${icon('hotel')}
    <div class="grow">
      <h2>${cusComName}</h2>
      <p>${text('lblUseAmount')} <b class="amount bad">${money(useAmount)}</b></p>
      <p>${text('lblAfterBalance')} <b class="amount good">${money(afterBalance)}</b></p>
      <p>${text('lblCreateTime')} ${createTime}</p>
      ${note && !note.includes(CORRECTION) ? html`<p>${text('lblNote')} ${note}</p>` : nothing}
    </div>
    ${
      workOrderId
        ? html`<div class="side">
            <button
              type="button"
              class="btn btn-small"
              url="html/washing/workOrderInfo/showWorkOrderInfo.html?orderId=${workOrderId}"
            >${text('btnWorkOrder')}</button>
          </div>`
        : nothing
    }`
}
