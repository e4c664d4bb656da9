// The statements that washing companies have sent to a hotel.
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import { confirming, isUnderWay, underWayWatch } from '#business/payments'
import { payTag, type RepInfo } from '#business/statements'
import { html } from '#kit'
import { initWindowReady, isCode, money, rowsOf, t, UrlParam } from '#runtime'

const text = (key: string) => t(`showReportCustomer.${key}`)

initWindowReady({
  plusReady() {
    const { reportId = '' } = UrlParam.texts()
    // A statement counts as paid at `payState` 1; the watch and the rows below both go by this one
    // test.
    const isPaid = ({ payState }: RepInfo) => isCode(payState, 1)
    // The callback names `list` before it is declared, which works because it runs later, once the
    // constructor below has returned. Refreshing loads the list again, and that answer sets the
    // watch anew.
    const watch = underWayWatch(() => list.refresh())
    const list: ListScreen<RepInfo> = new ListScreen<RepInfo>({
      url: '/report/customer/ajax/loadReportCustomerList',
      key: ({ repId }) => repId,
      params: { reportId },
      isWhole: true,
      onAnswer({ data }) {
        const unpaid = rowsOf<RepInfo>(data).filter((each) => !isPaid(each))
        // Each answer hands over the ids that are still unpaid, so a statement that has since been
        // paid drops out of what is watched.
        watch({ statement: unpaid.map(({ repId }) => repId) })
      },
      row: (statement) => {
        const { repId, cusComName, comName, totalAmount, note, payState } = statement
        // The paid test comes first: once the server says a statement is paid, its tag shows that,
        // even if a payment is still held as under way.
        const isBeingPaid = !isPaid(statement) && isUnderWay({ statement: [repId] })
        // Where other statements name theirs, the one left out is a 0: the month was waived.
        const isNamed = list.records.some((each) => each.realAmount != null)
        // An amount of 0 is kept, since `??` gives way to null and undefined alone. With a total
        // of 100 and no amount here, the row shows 0 if another record carries, say, 80, and 100
        // if none of them carries one.
        const realAmount = statement.realAmount ?? (isNamed ? 0 : totalAmount)
        const agreed = money(realAmount)
        // Both sides are compared as formatted money, so a number and a text of the same amount
        // don't pass for a correction. Corrected rows show the agreed amount at the side and the
        // total among the facts.
        const isCorrected = agreed !== money(totalAmount)
        return html`<div>
            <h3>${cusComName}</h3>
            <p>${isBeingPaid ? confirming() : payTag({ payState, realAmount })}</p>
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
