// The statements that washing companies have sent to a hotel.
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { RepInfo } from '#business/statements'
import { html } from '#kit'
import { initWindowReady, isCode, money, t, UrlParam } from '#runtime'

const text = (key: string) => t(`showReportCustomer.${key}`)

/** The bill's amount, where the washing company has agreed to another one than the sum. */
function agreedAmount(total: number, agreed: number | null): string | undefined {
  const due = money(agreed ?? total)
  return due === money(total) ? undefined : due
}

initWindowReady({
  plusReady() {
    const { reportId = '' } = UrlParam.texts()
    new ListScreen<RepInfo>({
      url: '/report/customer/ajax/loadReportCustomerList',
      params: { reportId },
      row: ({ cusComName, comName, totalAmount, realAmount, note, payState }) =>
        html`<div>
            <h3>${cusComName}</h3>
            ${factLines([
              [text('lblWashingComName'), comName],
              [text('lblNote'), note],
              [text('lblRealAmount'), agreedAmount(totalAmount, realAmount)],
            ])}
          </div>
          <div class="side">
            <p>${text('lblOrderAmount')}</p>
            <b class="amount">${money(totalAmount)}</b>
            ${
              isCode(payState, 1)
                ? html`<span class="tag tag-good">${text('txtPayed')}</span>`
                : html`<span class="tag tag-bad">${text('txtUnPay')}</span>`
            }
          </div>`,
      open: ({ repId }) =>
        `/html/report/report/showReportCustomerDetail_single.html?repId=${encodeURIComponent(repId)}`,
    })
  },
})
