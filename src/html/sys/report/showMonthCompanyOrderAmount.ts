// What each washing company has washed in the last twelve months, and for how much.
import { textRow } from '#blocks/form'
import { type ReportColumn, ReportScreen } from '#blocks/report'
import {
  months,
  ofEverybody,
  platformText as text,
  type WashedMonths,
} from '#business/platform/figures'
import { initWindowReady, rowsOf } from '#runtime'

/**
 * Builds a paged report by company, with the totals first and then an amount and a quantity for
 * each month. The columns are made by a function that runs with each report, so their texts are
 * looked up then and not while the module loads.
 */
const columns = (): ReportColumn<WashedMonths>[] => [
  { title: text('thCompany'), pinned: 128, value: ({ com_name }) => com_name },
  { title: text('thFees'), kind: 'amount', value: ({ amount }) => amount },
  { title: text('thVolume'), kind: 'count', value: ({ total_qty }) => total_qty },
  ...months.flatMap((month): ReportColumn<WashedMonths>[] => {
    const group = text('thMonthNo', { month })
    // The field names are put together from the month: 3 reads mon3 and mon3_qty. Both columns
    // carry the same group text, which is what ties them to their month.
    return [
      { group, title: text('thAmount'), kind: 'amount', value: (row) => row[`mon${month}`] },
      { group, title: text('thQty'), kind: 'count', value: (row) => row[`mon${month}_qty`] },
    ]
  }),
]

initWindowReady({
  plusReady() {
    new ReportScreen<WashedMonths>({
      url: '/sys/sysReport/queryMonthCompanyOrderAmount',
      params: ofEverybody,
      isPaged: true,
      queryTitle: text('dlgQuery'),
      query: textRow({ name: 'comName', label: text('lblCustomer'), hint: text('txtComName') }),
      waits: text('txtTapQuery'),
      report: ({ data }) => ({
        columns: columns(),
        bands: [{ rows: rowsOf<WashedMonths>(data) }],
      }),
      note: text('txtTwelveMonths'),
    })
  },
})
