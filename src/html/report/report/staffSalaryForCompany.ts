// What everybody earns in a month, worked out at this moment.
import { dateRow, pickDateInto } from '#blocks/form'
import { exportButton, given, HeldQuery } from '#blocks/list'
import { type PayrollRow, payroll } from '#business/reports/salaries'
import { render, setTitle, showProgress } from '#kit'
import { initWindowReady, json2parameter, loadList, rowsOf, t, toFixed } from '#runtime'

const text = (key: string) => t(`showRptSalaryInfo.${key}`)

initWindowReady({
  plusReady() {
    const main = document.querySelector('main')!
    const row = dateRow({
      id: 'month',
      label: text('lblMonth'),
      // The picker writes into the field by its id, so 'month' here has to match the id of the
      // row.
      open: () => pickDateInto('month', { type: 'month' }),
    })
    // A new query runs `show` behind a progress message, whereas the first load at the end calls
    // it directly.
    const held = new HeldQuery({ query: row }, () => showProgress(show(), t('common.txtLoading')))

    // Loads the month held in the query and draws title and payroll from the same answer, so the
    // heading names the month that the server worked out, not the one typed. Without an answer the
    // page stays as it is.
    async function show(): Promise<void> {
      const url = '/report/ajax/loadStaffSalaryForCompany'
      const answer = await loadList<PayrollRow>(main, url, given(held.query), show)
      if (!answer) return
      const { companyInfo, salaryMonth, companyBenifit, totalSalary } = answer
      // The month first: a long name is cut off.
      const whose = `${salaryMonth ?? ''} ${companyInfo?.comName ?? ''}`.trim()
      // If the month or the company's name is missing, the trim removes the space left over.
      setTitle(text('pageTitle'), whose)
      const rows = rowsOf(answer.data)
      // A missing income, or a text that is no number, counts as 0. The sums carry the exact
      // figure as well as `shownIncome`, which has no decimals.
      const income = Number(companyBenifit) || 0
      const sums = {
        title: `${whose} ${text('pageTitle')}`,
        income,
        total: Number(totalSalary) || 0,
        shownIncome: toFixed(income, 0),
      }
      render(payroll(rows, sums), main)
    }

    // The address is given as a function, so that it can follow the month entered later and isn't
    // fixed when the page opens.
    exportButton(() => `/report/exportStaffSalaryForCompany?${json2parameter(given(held.entered))}`)
    show()
  },
})
