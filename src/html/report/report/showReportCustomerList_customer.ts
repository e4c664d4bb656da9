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
        const agreed = money(realAmount ?? totalAmount)
        const isCorrected = agreed !== money(totalAmount)
        return html`<div>
            <h3>${cusComName}</h3>
            <p>${payTag({ payState, realAmount: realAmount ?? totalAmount })}</p>
            ${factLines([
              [text('lblWashingComName'), comName],
              [text('lblNote'), note],
              [text('lblOrderAmount'), isCorrected && money(totalAmount)],
            ])}
          </div>
          <div class="side">
            <p>${text(isCorrected ? 'lblAgreedAmount' : 'lblOrderAmount')}</p>
            <b class="amount">${agreed}</b>
          </div>`
      },
      open: ({ repId }) =>
        `/html/report/report/showReportCustomerDetail_single.html?repId=${encodeURIComponent(repId)}`,
    })
  },
})
