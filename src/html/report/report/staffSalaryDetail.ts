// What the user has earned, day by day.
import { dateRangeRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { dayIn, initWindowReady, rowsOf, t, UrlParam } from '#runtime'

interface Day {
  orderDate?: string
  salary: number
}

initWindowReady({
  plusReady() {
    // The dates come from the address, as the button under the total writes them, and fill the
    // date fields, so the days listed begin with the period of that total. Without them the
    // presets are undefined.
    const { startDate, endDate } = UrlParam.texts()
    new ReportScreen<Day>({
      url: '/report/ajax/loadStaffSalaryDetail',
      query: dateRangeRow(),
      presets: { startDate, endDate },
      report: ({ data }) => ({
        columns: [
          { title: t('common.lblDate'), value: ({ orderDate }) => dayIn(orderDate) },
          {
            title: t('staffSalary.thAmount'),
            kind: 'amount',
            sum: true,
            // Summed over the days shown.
            value: ({ salary }) => salary,
          },
        ],
        bands: [{ rows: rowsOf<Day>(data) }],
      }),
    })
  },
})
