// What everybody earned in a period. Each sees their own once it has been sent to them.
import { exportButton } from '#blocks/list'
import {
  payroll,
  periodOf,
  type SalaryDetail,
  type SalaryReport,
  salaryOf,
  wholeDates,
} from '#business/reports/salaries'
import { alert, html, nothing, render, setTitle } from '#kit'
import {
  addAmounts,
  initWindowReady,
  isZero,
  json2parameter,
  loadList,
  rowsOf,
  save,
  t,
  UrlParam,
} from '#runtime'

const text = (key: string) => t(`showRptSalaryInfo.${key}`)

/**
 * Leaves out `view`, so the page opens with its footer, where a salary can be sent or taken back.
 * The staff's own list passes `view` 1 instead.
 */
const detailUrl = ({ detailId, reportId }: SalaryDetail) =>
  `/html/report/report/showStaffWorkOrderProduct.html?${json2parameter({ detailId, reportId })}`

initWindowReady({
  plusReady() {
    const { reportId = '' } = UrlParam.texts()
    const main = document.querySelector('main')!

    // Loads the details of one report and draws the title and the payroll, at the start and again
    // after each change. `actions` is declared further down, which works because the first call
    // comes at the end of `plusReady`.
    async function show(): Promise<void> {
      const url = '/report/rptSalaryInfo/ajax/loadSalaryDetailList'
      const answer = await loadList<SalaryDetail>(main, url, { reportId }, show)
      if (!answer) return
      // Without the report's own record the salaries are still drawn, with empty dates and no
      // income.
      const report = (answer.rptSalaryInfo ?? {}) as Partial<SalaryReport>
      const { startDate = '', endDate = '', companyAmount } = report
      const period = { startDate, endDate }
      setTitle(text('pageTitle'), periodOf(period, ' _ '))
      const title = html`${wholeDates(periodOf(period, '_'))} ${text('pageTitle')}`
      // Each row gets its `amount` from `salaryOf`, and the total is added up from those same
      // amounts, so the sum agrees with the rows above it.
      const rows = rowsOf(answer.data).map((detail) => ({ ...detail, amount: salaryOf(detail) }))
      const total = addAmounts(rows.map(({ amount }) => amount))
      render(
        payroll(rows, { title, income: companyAmount, total }, [{ title: '', value: actions }]),
        main,
      )
    }

    // Sends one person's salary, without asking first: unlike on the detail page, no `question` is
    // given. Success and refusal both end in `show`, which brings the button in line with the
    // server's state.
    async function send({ detailId }: SalaryDetail, button: HTMLElement) {
      const saved = await save({
        url: '/report/rptSalaryInfo/ajax/updateDetailSendState',
        type: 'get',
        button,
        data: { detailId, sendState: 1 },
        questions: {},
        afterRefusal: show,
      })
      if (!saved) return
      // The message is borrowed from the texts of the detail page.
      await alert(t('showStaffWorkOrderProduct.msgSendSuccess'))
      show()
    }

    // Drawn for each row of the payroll. The details can be opened in either state, the send
    // button is there while `sendState` is zero, and taking back is left to the detail page.
    const actions = (detail: SalaryDetail) =>
      html`<div class="choices">
        <button type="button" class="btn btn-small" url=${detailUrl(detail)}>
          ${text('btnDetail')}
        </button>
        ${
          isZero(detail.sendState)
            ? html`<button
                type="button"
                class="btn btn-small btn-primary"
                @click=${({ currentTarget }: Event) => send(detail, currentTarget as HTMLElement)}
              >${text('btnSend')}</button>`
            : nothing
        }
      </div>`

    // The export goes by the report's id, so it doesn't depend on what has been loaded into the
    // page.
    exportButton(() => `/report/rptSalaryInfo/exportToExcel?${json2parameter({ reportId })}`)
    // On `reloadList` the salaries are loaded afresh, so a state changed elsewhere shows in the
    // buttons here.
    window.addEventListener('reloadList', show)
    show()
  },
})
