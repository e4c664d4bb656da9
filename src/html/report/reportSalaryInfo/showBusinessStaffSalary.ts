// What the customers whom somebody has won bring in, and how much of it is theirs.
import { ReportScreen } from '#blocks/report'
import { initWindowReady, rowsOf, t, UrlParam } from '#runtime'

const text = (key: string) => t(`businessStaffSalary.${key}`)

/**
 * The names are those of the server's rows and are read as they come, so they can't be renamed
 * here alone.
 */
interface Income {
  com_name: string
  month_cnt: number
  total_amt: number
  month_amt: number
  today_amt: number
}

initWindowReady({
  plusReady() {
    // Whose customers are listed is settled by the address. Without a `staffId` an empty text is
    // asked for.
    const { staffId = '' } = UrlParam.texts()
    new ReportScreen<Income>({
      url: '/workOrderReport/countBusinessStaffIncome',
      // The screen has no query fields, so what it passes in is ignored and each load asks for the
      // same person.
      params: () => ({ staffId }),
      // One row for each customer, all in a single band. The three amounts are summed; the number
      // of months isn't, because months of different customers added together would say nothing.
      report: ({ data }) => ({
        columns: [
          { title: text('thCustomer'), pinned: 120, value: ({ com_name }) => com_name },
          { title: text('thMonths'), kind: 'count', value: ({ month_cnt }) => month_cnt },
          {
            title: text('thFees'),
            kind: 'amount',
            sum: true,
            value: ({ total_amt }) => total_amt,
          },
          {
            title: text('thMonth'),
            kind: 'amount',
            sum: true,
            matters: true,
            // `month_amt` and `today_amt` are shown as the server worked them out; nothing is
            // derived from `total_amt` here.
            value: ({ month_amt }) => month_amt,
          },
          {
            title: text('thToday'),
            kind: 'amount',
            sum: true,
            matters: true,
            value: ({ today_amt }) => today_amt,
          },
        ],
        bands: [{ rows: rowsOf<Income>(data) }],
      }),
    })
  },
})
