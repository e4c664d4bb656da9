// The salaries that the user has been sent.
import { ListScreen } from '#blocks/list'
import { type SalaryDetail, salaryOf, wholeDates } from '#business/reports/salaries'
import { html } from '#kit'
import { initWindowReady, json2parameter, money, t } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen<SalaryDetail>({
      url: '/report/rptSalaryInfo/ajax/loadStaffSalaryList',
      // `detailId` identifies one person's salary within a report, while `reportId` stands for the
      // whole report.
      key: ({ detailId }) => detailId,
      isWhole: true,
      // The heading is made from the `note` of the detail, which has to hold the dates of the
      // period. The amount comes from `salaryOf`, as on the page that the row opens.
      row: (detail) =>
        html`<div><h3>${wholeDates(detail.note)}</h3></div>
          <div class="side">
            <p>${t('listStaffSalary.lblSalary')}</p>
            <b class="amount">${money(salaryOf(detail))}</b>
          </div>`,
      // With `view` 1 that page hides its footer, and with it the button for sending or taking
      // back.
      open: ({ detailId, reportId }) =>
        `/html/report/report/showStaffWorkOrderProduct.html?${json2parameter({ detailId, reportId, view: 1 })}`,
    })
  },
})
