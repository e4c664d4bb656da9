// How many pieces of each kind of linen have chips, perhaps of those put to use in a period.
import { dateRangeRow } from '#blocks/form'
import { given } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import { countOf, countText, type KindRow, productColumn } from '#business/chipReports/counts'
import { format, initWindowReady, rowsOf } from '#runtime'

initWindowReady({
  plusReady() {
    const today = format(new Date(), 'yyyy-MM-dd')
    new ReportScreen<KindRow>({
      url: '/report/ajax/countChipsInfo',
      params: ({ startDate = '', endDate }) => ({ startDate, ...given({ endDate }) }),
      queryTitle: countText('dlgTitle'),
      query: dateRangeRow({ label: countText('lblUsed') }),
      offers: { startDate: today, endDate: today },
      report: ({ data }) => ({
        columns: [productColumn(), countOf()],
        bands: [{ rows: rowsOf(data) }],
      }),
    })
  },
})
