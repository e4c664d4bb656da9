// Linen that has stayed at the laundry for longer than it should.
import { textRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { countOf, countText, type KindRow, productColumn } from '#business/chipReports/counts'
import { initWindowReady, rowsOf } from '#runtime'

initWindowReady({
  plusReady() {
    // The field `dayCount` is filled with 7 from the start. No `params` here rename it, so its
    // name has to stay the one that the server reads.
    new ReportScreen<KindRow>({
      url: '/report/productChipInfo/loadNotOutChipData',
      queryTitle: countText('dlgTitle'),
      query: textRow({
        name: 'dayCount',
        label: countText('lblDays'),
        value: '7',
        hint: countText('hintDays'),
      }),
      // One band without a title takes all rows, as nothing here divides them further.
      report: ({ data }) => ({
        columns: [productColumn(), countOf()],
        bands: [{ rows: rowsOf(data) }],
      }),
    })
  },
})
