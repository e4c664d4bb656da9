// The statements that washing companies have sent to a hotel.
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import { payTag, type RepInfo } from '#business/statements'
import { html } from '#kit'
import { initWindowReady, money, t, UrlParam } from '#runtime'

const text = (key: string) => t(`showReportCustomer.${key}`)

initWindowReady({
  plusReady() {
    const { reportId = '' } = UrlParam.texts()
    new ListScreen<RepInfo>({
      url: '/report/customer/ajax/loadReportCustomerList',
      params: { reportId },
      pageSize: -1,
      row: ({ cusComName, comName, totalAmount, realAmount, note, payState }) => {
        const due = money(realAmount ?? totalAmount)
        return html`<div>
            <h3>${cusComName}</h3>
            <p>${payTag({ payState, realAmount: realAmount ?? totalAmount })}</p>
            ${factLines([
              [text('lblWashingComName'), comName],
              [text('lblNote'), note],
              // The washing company has agreed to another amount than the sum.
              [text('lblOrderAmount'), due === money(totalAmount) ? '' : money(totalAmount)],
            ])}
          </div>
          <div class="side">
            <p>${text('lblRealAmount')}</p>
            <b class="amount">${due}</b>
          </div>`
      },
      open: ({ repId }) =>
        `/html/report/report/showReportCustomerDetail_single.html?repId=${encodeURIComponent(repId)}`,
    })
  },
})
