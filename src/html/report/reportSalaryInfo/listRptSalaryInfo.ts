// A washing company works out the salaries of a period, and finds those worked out before.
import { dateRangeRow, pickerRow } from '#blocks/form'
import { keptTabs, ListScreen } from '#blocks/list'
import { periodOf, type SalaryReport, wholeDates } from '#business/reports/salaries'
import { alert, html, nothing, render } from '#kit'
import { byId, fact, initWindowReady, isZero, money, openUrl, save, t, toJSON } from '#runtime'

const text = (key: string) => t(`listRptSalaryInfo.${key}`)

/**
 * The id may be a number or a text, depending on whether it comes from a listed report or from the
 * answer to `make`, so it is turned into a text before being encoded.
 */
const reportUrl = (reportId: unknown) =>
  `/html/report/reportSalaryInfo/showRptSalaryInfo.html?reportId=${encodeURIComponent(String(reportId))}`

initWindowReady({
  plusReady() {
    drawForm()
    // The list has to exist before the tabs are set up, as their callback refreshes it.
    const history = listHistory()
    keptTabs(byId('tabs'), (_, index) => {
      // Another report may have been made since, also when no answer came.
      if (index) history.refresh()
    })

    // Has the server work out a report for what the form says. `asked` is passed as a function, so
    // the fields are read when the save needs them. Afterwards the history is refreshed, and the
    // new report is opened if the answer tells its id; if not, the history tab is shown, where it
    // can be looked up.
    async function make({ currentTarget }: Event): Promise<void> {
      const saved = await save({
        url: '/report/rptSalaryInfo/makeReportData',
        type: 'get',
        button: currentTarget as HTMLElement,
        // The check reads the form through the same `asked` that supplies the data, so both see
        // the fields in one shape.
        check: () => faultIn(asked()),
        data: asked,
        questions: {},
        stores: 'addition',
      })
      // Nothing was saved, so the history and the form stay as they are.
      if (!saved) return
      history.refresh()
      await alert(text('msgExportSuccess'))
      // After a lost answer nobody has told which one it is.
      if (saved.reportId) openUrl(reportUrl(saved.reportId))
      else byId('tabHistory').click()
    }

    // `make` is bound to the button here, and the fields land in the form with the id that `asked`
    // reads from.
    function drawForm(): void {
      render(
        html`<p class="muted">${text('txtTip')}</p>
          <section class="card">
            ${dateRangeRow()}
            ${pickerRow({
              kind: 'staff',
              label: text('lblStaff'),
              key: 'staffId',
              name: 'nickname',
              isMultiple: true,
            })}
          </section>
          <button type="button" class="btn btn-primary btn-wide" id="btnMake" @click=${make}>
            ${text('btnExport')}
          </button>`,
        byId('formMake'),
      )
    }
  },
})

/** What isn't filled in goes as an empty text: the server takes this month, and everybody. */
function asked() {
  // Picks out three fields; whatever else the form holds isn't sent.
  const fields: Record<string, string> = toJSON(byId<HTMLFormElement>('formMake'))
  const { startDate = '', endDate = '', staffId = '' } = fields
  return { startDate, endDate, staffId }
}

/**
 * Returns the message to show, or undefined when the dates will do. A period with one or both
 * dates empty passes unchecked.
 */
function faultIn({ startDate, endDate }: ReturnType<typeof asked>): string | undefined {
  if (!startDate || !endDate) return undefined
  // Dates are compared as texts, which is right as long as they are written year first with two
  // digits for month and day.
  if (startDate > endDate) return text('msgDateErr')
  // The first seven characters are year and month. From 2024-05-01 to 2024-05-31 both give 2024-05
  // and pass; from 2024-05-28 to 2024-06-03 they differ, and the period is refused.
  return startDate.slice(0, 7) === endDate.slice(0, 7) ? undefined : text('msgOverMonth')
}

/**
 * Builds the list of earlier reports and returns it, so that `make` and the tabs can refresh it.
 */
function listHistory(): ListScreen<SalaryReport> {
  // Sends a whole report to its staff in one go, after a question. It uses `list`, which is
  // declared below; that works because it runs on a click, when the list is there.
  async function sendAll(report: SalaryReport, button: HTMLElement) {
    const saved = await save({
      url: '/report/rptSalaryInfo/ajax/updateSendFlag',
      type: 'get',
      button,
      question: text('msgConfirmSendAll'),
      data: { reportId: report.reportId, sendFlag: 1 },
      questions: {},
      afterRefusal: list.refresh,
    })
    if (!saved) return
    await alert(text('msgSendSuccess'))
    // Loading again brings the new `sendFlag`, and with it the row loses its send button.
    list.refresh()
  }

  const list = new ListScreen<SalaryReport>({
    box: byId('historyBox'),
    url: '/report/rptSalaryInfo/ajax/loadRptSalaryInfoList',
    key: ({ reportId }) => reportId,
    isWhole: true,
    empty: text('txtNoReport'),
    // The send button is drawn while `sendFlag` is zero; a report that has been sent shows the
    // name of its state without a button.
    row: (report) =>
      html`<div>
          <h3>${wholeDates(periodOf(report, '_'))}</h3>
          <p>${fact(text('lblSendFlag'), report.sendFlagName)}</p>
          ${
            isZero(report.sendFlag)
              ? html`<div class="choices-below">
                  <button
                    type="button"
                    class="btn btn-small"
                    @click=${({ currentTarget }: Event) => sendAll(report, currentTarget as HTMLElement)}
                  >${text('btnSendAll')}</button>
                </div>`
              : nothing
          }
        </div>
        <div class="side">
          <p>${text('lblSalaryAmount')}</p>
          <b class="amount">${money(report.salaryAmount)}</b>
        </div>`,
    open: ({ reportId }) => reportUrl(reportId),
    deletion: {
      url: '/report/rptSalaryInfo/ajax/updateState',
      // The id alone identifies the report to delete; nothing else of the row is sent.
      data: ({ reportId }) => ({ reportId }),
    },
  })
  return list
}
