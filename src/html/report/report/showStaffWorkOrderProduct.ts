// What one member of the staff earned, and with which linen. Staff read their own with `view` 1.
import { lineTable, recordRow } from '#blocks/record'
import {
  type ProductLine,
  periodOf,
  type SalaryDetail,
  type SalaryReport,
  salaryOf,
} from '#business/reports/salaries'
import { alert, html, nothing, render } from '#kit'
import {
  byId,
  initWindowReady,
  isZero,
  loadRecord,
  money,
  rowsInText,
  save,
  t,
  UrlParam,
} from '#runtime'

const text = (key: string) => t(`showStaffWorkOrderProduct.${key}`)

/**
 * Gives a row for an amount that counts and `nothing` otherwise: null, an empty text, 0, "0.00"
 * and a text that is no number all fail the test. A negative amount passes and is shown.
 */
const amountRow = (label: string, amount: unknown, id?: string) =>
  Number(amount) ? recordRow(text(label), html`<b class="bad">${money(amount)}</b>`, id) : nothing

/**
 * Collected and delivered pieces are each summed over the lines. `draw` calls this with at least
 * one line, so there is no empty case to handle here.
 */
const pieceCard = (lines: ProductLine[]) =>
  html`<section class="card">
    ${lineTable(lines, [
      { title: t('common.thProduct'), value: ({ product_name }) => product_name },
      { title: t('common.txtGet'), kind: 'count', sum: true, value: ({ getcnt }) => getcnt },
      { title: t('common.txtSend'), kind: 'count', sum: true, value: ({ sendcnt }) => sendcnt },
    ])}
  </section>`

/**
 * Builds the page from one detail and the period of the report it belongs to, whose dates fall
 * back to empty texts. The total comes from `salaryOf`, while the row below it shows the stored
 * `salary` by itself. The product lines arrive as text inside `content`, and without lines their
 * card is left out.
 */
function draw(detail: SalaryDetail, { startDate = '', endDate = '' }: Partial<SalaryReport>) {
  const lines = rowsInText<ProductLine>(detail.content)
  return html`<section class="card">
      ${recordRow(text('lblStaff'), detail.nickname)}
      ${recordRow(text('lblPeriod'), periodOf({ startDate, endDate }, ` ${text('txtTo')} `))}
      ${recordRow(text('lblTotalSalary'), html`<b class="bad">${money(salaryOf(detail))}</b>`, 'total')}
      ${recordRow(text('lblSalaryAmount'), html`<b class="bad">${money(detail.salary)}</b>`)}
      ${amountRow('lblManageSalary', detail.manageSalary)}
      ${amountRow('lblDistributionSalary', detail.distributionSalary)}
    </section>
    ${lines.length ? pieceCard(lines) : nothing}`
}

initWindowReady({
  plusReady() {
    // The whole query goes along when the detail is loaded; `view` and `detailId` are read from it
    // again further down.
    const query = UrlParam.texts()
    const main = document.querySelector('main')!
    const footer = byId('footerNav')

    // Loads the detail and draws both the page and its button. It runs at the start, after a
    // change or a refusal, and on `reloadList`, so the button goes by the state the server last
    // gave. Without an answer it draws nothing.
    async function show(): Promise<void> {
      const url = '/report/rptSalaryInfo/ajax/loadSalaryDetail'
      const answer = await loadRecord<SalaryDetail>(main, url, query, show)
      if (!answer) return
      const { data: detail, rptSalaryInfo } = answer
      render(draw(detail, (rptSalaryInfo ?? {}) as Partial<SalaryReport>), main)
      // Parameters of the address are texts, hence the comparison with '1' and not with the
      // number. The button is still rendered below, but inside a hidden footer.
      footer.hidden = query.view === '1'
      // The button offers the opposite of the present state: a detail with `sendState` 0 gets the
      // send button, which calls `change(1)`, and any other gets the cancel button, which calls
      // `change(0)`.
      const isSent = !isZero(detail.sendState)
      render(
        html`<button
          type="button"
          class="btn ${isSent ? '' : 'btn-primary'}"
          @click=${({ currentTarget }: Event) => change(isSent ? 0 : 1, currentTarget as HTMLElement)}
        >${text(isSent ? 'btnCancelSend' : 'btnSendToStaff')}</button>`,
        footer,
      )
    }

    // Sends the detail to the member of staff with 1 and takes it back with 0; the question
    // beforehand and the message afterwards follow that number. A refusal runs `show`, as the
    // state on the page may be out of date.
    async function change(sendState: 0 | 1, button: HTMLElement) {
      const saved = await save({
        url: '/report/rptSalaryInfo/ajax/updateDetailSendState',
        type: 'get',
        button,
        question: text(sendState ? 'msgConfirmSend' : 'msgConfirmCancel'),
        data: { detailId: query.detailId, sendState },
        questions: {},
        afterRefusal: show,
      })
      if (!saved) return
      await alert(text(sendState ? 'msgSendSuccess' : 'msgCancelSuccess'))
      show()
    }

    // Listening for `reloadList` lets the detail be loaded afresh without opening the page again.
    window.addEventListener('reloadList', show)
    show()
  },
})
