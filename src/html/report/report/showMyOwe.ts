// What is missing of the linen of each customer.
import { given } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import {
  lostOrders,
  type OwedRow,
  owedColumns,
  owedQuery,
  owedText,
} from '#business/chipReports/owed'
import { initWindowReady, rowsOf, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // The button in showOweCountReport opens this page without a customer, so this can be
    // undefined and the page has to work without it.
    const { cusComId } = UrlParam.texts()
    new ReportScreen<OwedRow>({
      url: '/report/productChipInfo/ajax/loadMyOweData',
      params: given,
      presets: { cusComId },
      queryTitle: owedText('dlgTitle'),
      query: owedQuery(),
      // The columns get their two titles from here, as `owedColumns` takes them as arguments.
      // `lostOrders` belongs to the report and not to a single row.
      report: ({ data }) => ({
        columns: owedColumns(owedText('thGet'), owedText('thSend')),
        bands: [{ rows: rowsOf(data) }],
        open: lostOrders,
      }),
      fileUrl: '/report/productChipInfo/exportMyOweData',
      empty: owedText('txtNothing'),
    })
  },
})
